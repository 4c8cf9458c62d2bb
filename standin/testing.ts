import { createStandin, type Standin } from './app.ts'
import { copyOfFirstWorld } from './firstData/copy.ts'

export const testSecrets = { password: 'a school day', pin: '2607' }

/** A parsed response. `data` is untyped, so that tests can read any field. */
// biome-ignore lint/suspicious/noExplicitAny: each test knows the type of its response
type Answer = { status: number; data?: any; error?: any; next_cursor?: string | null; has_more?: boolean }

export type Data = Answer['data']

/** Starts a stand-in inside the test, with a client that is not signed in and clients for any account. */
export function startStandin() {
  const standin = createStandin({ ...testSecrets, makeWorld: copyOfFirstWorld })

  async function send(method: string, path: string, body?: unknown, token?: string): Promise<Answer> {
    // A form goes out without a content type, because `Request` then sets it itself, together with
    // the multipart boundary.
    const isForm = body instanceof FormData
    const headers = {
      ...(!isForm && { 'content-type': 'application/json' }),
      ...(token && { authorization: `Bearer ${token}` }),
    }
    const request = new Request(`http://standin${path}`, {
      method,
      headers,
      body: isForm ? body : JSON.stringify(body),
    })
    const response = await standin.fetch(request)
    const text = await response.text()
    // An empty body, as with status 204, leaves only `status`; `JSON.parse` would throw on it.
    return { status: response.status, ...(text ? (JSON.parse(text) as object) : {}) }
  }

  const client = (token?: string) => ({
    token,
    send: (method: string, path: string, body?: unknown) => send(method, `/api/v1${path}`, body, token),
    get: (path: string) => send('GET', `/api/v1${path}`, undefined, token),
    post: (path: string, body?: unknown) => send('POST', `/api/v1${path}`, body, token),
    patch: (path: string, body?: unknown) => send('PATCH', `/api/v1${path}`, body, token),
    delete: (path: string) => send('DELETE', `/api/v1${path}`, undefined, token),
  })

  // The answer's status is not checked. Without an `access_token` in it, the client has no token
  // and sends no `authorization` header.
  async function as(name: string, password = testSecrets.password) {
    const email = name.includes('@') ? name : `${name}@neemgrove.example`
    const answer = await send('POST', '/auth/v1/token?grant_type=password', { email, password })
    return client((answer as unknown as { access_token: string }).access_token)
  }

  const dev = (method: string, path: string, body?: unknown) => send(method, `/dev${path}`, body)
  // `as` is both a function and the holder of `as.token`, which makes a client from an existing
  // token without signing in.
  return { ...standin, open: client(), as: Object.assign(as, { token: client }), dev }
}

/** A `WebSocket` class whose sockets connect to the stand-in's change feed. `sockets` contains the open ones. */
export function socketsTo(changeFeed: Standin['changeFeed']) {
  const sockets = new Set<StandinSocket>()

  class StandinSocket {
    readyState = 0
    onopen?: () => void
    onmessage?: (event: { data: string }) => void
    onclose?: (event: { code: number }) => void
    /**
     * The line is connected as soon as the socket is constructed. The timer looks up `onmessage`
     * at delivery, so a handler assigned right after `new` still gets the message.
     */
    private readonly line = changeFeed.connect((data) => setTimeout(() => this.onmessage?.({ data })))

    constructor() {
      // Opening waits for a timer, so that the caller can assign `onopen` first.
      setTimeout(() => {
        this.readyState = 1
        sockets.add(this)
        this.onopen?.()
      })
    }

    send = (message: string) => this.line.receive(message)

    /**
     * The state changes and the line closes at once, but `onclose` follows on a timer. A test can
     * pass a code other than 1000, the normal closure.
     */
    close(code = 1000) {
      this.readyState = 3
      this.line.close()
      sockets.delete(this)
      setTimeout(() => this.onclose?.({ code }))
    }
  }
  return { StandinSocket, sockets }
}

export type TestClient = Awaited<ReturnType<ReturnType<typeof startStandin>['as']>>
