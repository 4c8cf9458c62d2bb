import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { createServer, type IncomingMessage } from 'node:http'
import { join } from 'node:path'
import type { Duplex } from 'node:stream'
import { getRequestListener } from '@hono/node-server'
import { loadEnv, type Plugin, type PreviewServer, type ResolvedConfig, type ViteDevServer } from 'vite'
import { WebSocketServer } from 'ws'
import { createStandin, type Standin } from './app.ts'
import { copyOfFirstWorld } from './firstData/copy.ts'

const OWN_MACHINE = /^(::1|(::ffff:)?127\.)/

/** A separate world is deleted after this time without requests. Browser tests never pause that long. */
const OWN_WORLD_MS = 120_000

/**
 * Requests with a `standin-world` cookie get a separate world for each name, so that browser tests do not affect each
 * other. All other requests share one world.
 */
function worldsOf(create: () => Standin) {
  const shared = create()
  const own = new Map<string, { standin: Standin; askedAt: number }>()
  return ({ headers }: Pick<IncomingMessage, 'headers'>) => {
    const name = /\bstandin-world=([^;]+)/.exec(headers.cookie ?? '')?.[1]
    if (!name) return shared
    const askedAt = Date.now()
    const standin = own.get(name)?.standin ?? create()
    own.set(name, { standin, askedAt })
    for (const [other, last] of own) if (last.askedAt < askedAt - OWN_WORLD_MS) own.delete(other)
    return standin
  }
}

/**
 * The key that signs the session tokens. It is kept in a file, so that users stay signed in when the server restarts.
 */
function signingKey(folder: string): string {
  const file = join(folder, 'stand-in-key')
  try {
    return readFileSync(file, 'utf8')
  } catch {
    const key = crypto.randomUUID() + crypto.randomUUID()
    mkdirSync(folder, { recursive: true })
    writeFileSync(file, key, { mode: 0o600 })
    return key
  }
}

/**
 * Serves placeholders for the admissions and careers portals. If another server already uses the ports, its pages are
 * used.
 */
function servePortals() {
  const page = readFileSync(join(import.meta.dirname, 'portalPage.html'))
  for (const port of [5176, 5177]) {
    const server = createServer((_, response) => response.setHeader('Content-Type', 'text/html').end(page))
    server
      .on('error', () => {})
      .listen(port, 'localhost')
      .unref()
  }
}

/** Serves the platform's services on the page's own origin, in `vite` and in `vite preview`. */
export function standinPlugin(): Plugin {
  let config: ResolvedConfig

  const mount = (server: ViteDevServer | PreviewServer) => {
    const settings = loadEnv(config.mode, config.envDir || config.root, 'STAND_IN_')
    const password = settings.STAND_IN_PASSWORD || crypto.randomUUID().slice(0, 13)
    const pin =
      settings.STAND_IN_PIN || String(crypto.getRandomValues(new Uint32Array(1))[0]! % 1_000_000).padStart(6, '0')
    const options = { password, pin, signingKey: signingKey(config.cacheDir), makeWorld: copyOfFirstWorld }
    const standinFor = worldsOf(() => createStandin(options))
    const listener = getRequestListener(
      (request, { incoming, outgoing }) =>
        standinFor(incoming)
          .fetch(request)
          .catch(() => {
            // `fetch` rejects if a fault set for development drops the connection. Close it without a response.
            outgoing.destroy()
            return new Response()
          }),
      { overrideGlobalObjects: false },
    )

    server.middlewares.use((request, response, next) => {
      if (!/^\/(api\/v1|auth\/v1|dev)\//.test(request.url ?? '')) return next()
      if (OWN_MACHINE.test(request.socket.remoteAddress ?? '')) return void listener(request, response)
      response.statusCode = 403
      response.end('The stand-in answers its own machine alone.')
    })

    const sockets = new WebSocketServer({ noServer: true })
    server.httpServer?.on('upgrade', (request: IncomingMessage, socket: Duplex, head: Buffer) => {
      // Ignore the connections of Vite's hot reload, which arrive through the same event.
      if (!request.url?.startsWith('/realtime/v1/websocket')) return
      if (!OWN_MACHINE.test(request.socket.remoteAddress ?? '')) return void socket.destroy()
      sockets.handleUpgrade(request, socket, head, (webSocket) => {
        const { receive, close } = standinFor(request).changeFeed.connect((message) => webSocket.send(message))
        webSocket.on('message', (data) => void receive(String(data)).catch(() => webSocket.terminate()))
        webSocket.on('close', close)
      })
    })

    const printUrls = server.printUrls.bind(server)
    server.printUrls = () => {
      printUrls()
      config.logger.info(`\n  Sign in at Neemgrove School as vidya.hegde, password ${password}, PIN ${pin}\n`)
    }
  }

  return {
    name: 'stand-in',
    configResolved: (resolved) => {
      config = resolved
    },
    configureServer(server) {
      mount(server)
      servePortals()
    },
    configurePreviewServer: mount,
    /** Adds sample certificate designs to the browser. Only in the dev server, not in builds. */
    transformIndexHtml: (_, { server }) =>
      server && [
        { tag: 'script', attrs: { type: 'module', src: '/standin/designs/publishDesigns.ts' }, injectTo: 'body' },
      ],
  }
}
