/*
 * Wraps request handling for development: `pass` logs a request, looks for a matching fault, and
 * then delays, drops, replaces or forwards the answer. The routes under `/dev/` fill and clear the
 * same fault queue, show the log, and decide registrations by hand. Both the queue and the log
 * live in memory on the `Controls` instance, so the routes must be registered on the instance
 * whose `pass` handles the traffic.
 */
import type { Hono } from 'hono'
import { hostedFailure } from './identity/hosted.ts'
import { approveRegistration, rejectRegistration } from './identity/registrations.ts'
import type { Service } from './kit/api.ts'
import { flag, oneOf, optional, readBody, text, whole } from './kit/body.ts'
import { notFound } from './kit/refusal.ts'

const faultShape = {
  method: optional(oneOf('GET', 'POST', 'PUT', 'PATCH', 'DELETE')),
  path: text(),
  times: optional(whole({ min: 1 })),
  status: optional(whole({ min: 400, max: 599 })),
  code: optional(text()),
  message: optional(text()),
  delayMs: optional(whole()),
  /**
   * Closes the connection without a response. If the connection was used before, the browser repeats the request by
   * itself.
   */
  drop: optional(flag),
  /** Processes the request before failing, so that only the response is lost. */
  done: optional(flag),
}
type Fault = ReturnType<typeof readBody<typeof faultShape>> & { times: number }

interface Noted {
  time: string
  method: string
  path: string
  status: number
  body: unknown
}

/**
 * Matches `password` anywhere in a name, but `pin` and `otp` only as the whole name or after an
 * underscore at its end. So `login_pin` and `accessToken` are hidden, while `spin` is kept.
 */
const SECRET_NAME = /password|(^|_)(pin|otp)$|(grant|token)$/i
const KEPT_REQUESTS = 1000

/**
 * The reviver runs for each property at every depth, so nested secrets are masked too. A secret
 * name hides its whole value, even an object. Strings over 1000 characters keep their first 100,
 * which limits the size of the log.
 */
const withoutSecrets = (text: string): unknown =>
  JSON.parse(text, (name, value: unknown) => {
    if (SECRET_NAME.test(name)) return '•••'
    return typeof value === 'string' && value.length > 1000 ? `${value.slice(0, 100)}…` : value
  })

async function bodyOf(request: Request): Promise<unknown> {
  if (!request.headers.get('content-type')?.includes('json')) return null
  // A body can be read only once, so the log reads a clone and leaves the original for the
  // handler. Malformed JSON is logged as null instead of failing the request.
  return request
    .clone()
    .text()
    .then(withoutSecrets)
    .catch(() => null)
}

/** Development controls: a log of requests, and faults on demand. */
export class Controls {
  private faults: Fault[] = []
  private readonly requests: Noted[] = []

  /** Answers a request through `next`, or with the fault set for it. Rejects like `fetch` when the connection fails. */
  async pass(request: Request, next: () => Promise<Response>): Promise<Response> {
    const { pathname, search } = new URL(request.url)
    // Control requests skip both the log and the faults, so a fault with a broad path such as `/`
    // cannot block the call that clears it.
    if (pathname.startsWith('/dev/')) return next()
    const time = new Date().toISOString()
    const entry: Noted = {
      time,
      method: request.method,
      path: pathname + search,
      status: 0,
      body: await bodyOf(request),
    }
    // The entry is stored before the answer exists, so a dropped connection stays in the log with
    // status 0. `push` returns the new length: the 1001st entry removes the oldest.
    if (this.requests.push(entry) > KEPT_REQUESTS) this.requests.shift()
    const fault = this.takeFault(request.method, pathname)
    // With `done` the request is processed before the delay or failure. The `??` chain below then
    // reuses this answer, so `next` runs at most once per request. A fault with only a delay falls
    // through to the normal answer.
    const answer = fault?.done ? await next() : null
    const response = (fault && (await this.fail(fault, pathname))) ?? answer ?? (await next())
    entry.status = response.status
    return response
  }

  private takeFault(method: string, pathname: string): Fault | undefined {
    // The first fault added wins when several match. The path is a prefix, and a fault without a
    // method matches every method.
    const fault = this.faults.find(
      (candidate) =>
        pathname.startsWith(candidate.path) && (candidate.method === undefined || candidate.method === method),
    )
    if (fault) fault.times -= 1
    // A fault with `times: 2` serves two matching requests and is removed on the second, which
    // still receives it.
    this.faults = this.faults.filter(({ times }) => times > 0)
    return fault
  }

  private async fail(fault: Fault, pathname: string): Promise<Response | null> {
    if (fault.delayMs) await new Promise((resolve) => setTimeout(resolve, fault.delayMs))
    // `fetch` reports network failures as a TypeError, so callers see the same kind of error here.
    // The delay comes first, which allows a slow drop.
    if (fault.drop) throw new TypeError('The connection was closed without an answer.')
    if (!fault.status) return null
    const { status, code = 'INTERNAL', message = 'The service failed.' } = fault
    const isHosted = pathname.startsWith('/auth/v1/')
    const failure = isHosted
      ? hostedFailure(status, code, message)
      : Response.json({ error: { code, message } }, { status })
    // Without this header, a browser would hide the status and body from a page on another origin
    // and report a network error instead.
    failure.headers.set('access-control-allow-origin', '*')
    return failure
  }

  routes(app: Hono, service: Service, reset: () => void) {
    app.post('/dev/reset', (context) => {
      reset()
      return context.body(null, 204)
    })
    app.post('/dev/faults', async (context) => {
      const fault = readBody(await context.req.json(), faultShape, { owns: () => false })
      this.faults.push({ ...fault, times: fault.times ?? 1 })
      return context.body(null, 204)
    })
    app.delete('/dev/faults', (context) => {
      this.faults = []
      return context.body(null, 204)
    })
    const registration = (id: string) => {
      const found = service.world.registrations.get(id)
      if (!found) throw notFound('This registration')
      return found
    }
    app.post('/dev/registrations/:id/approve', (context) =>
      context.json({ data: approveRegistration(service.world, registration(context.req.param('id'))) }),
    )
    app.post('/dev/registrations/:id/reject', async (context) => {
      // A missing or unreadable body counts as a rejection without a reason.
      const { reason = null } = (await context.req.json().catch(() => ({}))) as { reason?: string }
      return context.json({ data: rejectRegistration(service.world, registration(context.req.param('id')), reason) })
    })
    app.get('/dev/requests', (context) => context.json({ data: this.requests }))
  }
}
