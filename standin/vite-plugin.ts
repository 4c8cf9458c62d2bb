import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import type { IncomingMessage } from 'node:http'
import { join } from 'node:path'
import type { Duplex } from 'node:stream'
import { getRequestListener } from '@hono/node-server'
import { loadEnv, type Plugin, type PreviewServer, type ResolvedConfig, type ViteDevServer } from 'vite'
import { WebSocketServer } from 'ws'
import { createStandin } from './app.ts'

const OWN_MACHINE = /^(::1|(::ffff:)?127\.)/

/** Kept outside the data, so that people stay signed in when the server restarts. */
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

/** Serves the platform's services on the page's own origin, in `vite` and in `vite preview`. */
export function standinPlugin(): Plugin {
  let config: ResolvedConfig

  const mount = (server: ViteDevServer | PreviewServer) => {
    const settings = loadEnv(config.mode, config.envDir || config.root, 'STAND_IN_')
    const password = settings.STAND_IN_PASSWORD || crypto.randomUUID().slice(0, 13)
    const pin =
      settings.STAND_IN_PIN || String(crypto.getRandomValues(new Uint32Array(1))[0]! % 1_000_000).padStart(6, '0')
    const standin = createStandin({ password, pin, signingKey: signingKey(config.cacheDir) })
    const listener = getRequestListener(
      (request, { outgoing }) =>
        standin.fetch(request).catch(() => {
          // A fault was set that closes the connection without an answer.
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
      // Hot reload shares this event.
      if (!request.url?.startsWith('/realtime/v1/websocket')) return
      if (!OWN_MACHINE.test(request.socket.remoteAddress ?? '')) return void socket.destroy()
      sockets.handleUpgrade(request, socket, head, (webSocket) => {
        const { receive, close } = standin.changeFeed.connect((message) => webSocket.send(message))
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
    configureServer: mount,
    configurePreviewServer: mount,
  }
}
