/** An error response. Can be thrown anywhere; `failureAnswer` turns it into the response. */
export class Refusal extends Error {
  readonly status: number
  readonly code: string
  readonly details?: Record<string, string>

  constructor(status: number, code: string, message: string, details?: Record<string, string>) {
    super(message)
    this.status = status
    this.code = code
    this.details = details
  }
}

/** 400. If there are `details` (error messages by body field), clients show only those. */
export const invalid = (reason: string | Record<string, string>) =>
  typeof reason === 'string'
    ? new Refusal(400, 'VALIDATION_ERROR', reason)
    : new Refusal(400, 'VALIDATION_ERROR', 'Request validation failed', reason)

/**
 * 401. Clients respond by refreshing the session and then signing out, so use this only for an invalid access token.
 */
export const unauthenticated = (message = 'Authentication required.') => new Refusal(401, 'UNAUTHENTICATED', message)

export const forbidden = (message = 'You have no right to do this.') => new Refusal(403, 'FORBIDDEN', message)

export const notFound = (what = 'This record') => new Refusal(404, 'NOT_FOUND', `${what} does not exist.`)

export const conflict = (message: string) => new Refusal(409, 'CONFLICT', message)

export const tooLarge = (message: string) => new Refusal(413, 'TOO_LARGE', message)

export function failureAnswer(error: unknown): Response {
  const refusal = error instanceof Refusal ? error : new Refusal(500, 'INTERNAL', 'The service failed.')
  if (refusal !== error) console.error(error)
  const { status, code, message, details } = refusal
  return Response.json({ error: { code, message, requestId: crypto.randomUUID(), details } }, { status })
}
