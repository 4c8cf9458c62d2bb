import { ApiClientError, isQueuedOffline } from '../core/api/error.ts'

/**
 * Returns the error to show. If creating a record was queued offline, `left` is added to the message: what the user
 * still has to do, such as publish the record. That second request cannot be queued, because it needs the new record's
 * id.
 */
export function waitsAsDraft(error: unknown, left: string): unknown {
  if (!isQueuedOffline(error)) return error
  const { status, code, details, message } = error as ApiClientError
  return new ApiClientError({ status, code, details, message: `${message.replace(/\.$/, '')}. ${left}` })
}
