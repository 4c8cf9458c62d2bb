import { ApiClientError, isQueuedOffline } from '../core/api/error.ts'

/**
 * The error of a create whose second step can't follow, as nobody knows the new id before the network is back. `left`
 * says what the user still has to do: nobody should believe that it happens by itself.
 */
export function waitsAsDraft(error: unknown, left: string): unknown {
  if (!isQueuedOffline(error)) return error
  const { status, code, details, message } = error as ApiClientError
  return new ApiClientError({ status, code, details, message: `${message.replace(/\.$/, '')}. ${left}` })
}
