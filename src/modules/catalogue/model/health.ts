import { fromWire, ReplyTable } from '@/util/wire';

/** The state of the shop's database. */
export interface Health {
  /** "up" when all is well. */
  status: string | null;
  message: string | null;
}

const reply: ReplyTable<Health> = { status: 'status', message: 'message' };

export const readHealth = (response: unknown) => fromWire(response, reply);
