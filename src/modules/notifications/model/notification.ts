declare module '@/util/events' {
  interface EventPayloads {
    /** How many notices the customer has not read. */
    'notifications-processed': number;
  }
}

export {};
