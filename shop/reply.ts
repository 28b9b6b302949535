/** An HTTP response, before it is sent. */
export interface Reply {
  status?: number;
  type: string;
  body: string | Buffer;
  /** Seconds that the browser may keep it. */
  keep?: number;
  /** The caller does not get it: the connection breaks, or stays silent. */
  withheld?: 'lost' | 'never';
}
