import { ApiClientError, isQueuedOffline } from '../core/api/error.ts'

/**
 * Adds `left`, what the user still has to do, to the error of a create that was queued offline. Its second step cannot
 * be queued, because it needs the new record's id.
 */
export function waitsAsDraft(error: unknown, left: string): unknown {
  if (!isQueuedOffline(error)) return error
  const { status, code, details, message } = error as ApiClientError
  return new ApiClientError({ status, code, details, message: `${message.replace(/\.$/, '')}. ${left}` })
}
