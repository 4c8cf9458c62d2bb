/** A write as the REST client sends it. */
export interface ApiWrite {
  /** Upper case. */
  method: string
  path: string
  body: unknown
  /** What the write concerns, where the path does not tell. */
  record?: string
  /** What an action makes of its record, where neither method nor body tell: `{ status: 'expired' }`. */
  becomes?: Record<string, unknown> | null
}

/**
 * By the name of the record that it makes, the service knows a create again that comes twice. An action finds its record
 * as it is to become: so give `becomes` to no write that adds something, such as a message.
 */
export const isRepeatable = ({ method, record, becomes }: Pick<ApiWrite, 'method' | 'record' | 'becomes'>) =>
  method !== 'POST' || record !== undefined || becomes !== undefined
