import { createHash } from 'node:crypto'
import { readFile } from 'node:fs/promises'
import type { Plugin } from 'vite'

type Settings = Record<string, string | undefined>

const ANALYTICS_SCRIPTS = 'https://www.googletagmanager.com'

/** Hosts that the page connects to when cloud messaging or analytics is configured. */
const CLOUD_SERVICES = [
  'https://firebase.googleapis.com',
  'https://firebaseinstallations.googleapis.com',
  'https://fcmregistrations.googleapis.com',
  'https://*.google-analytics.com',
  'https://*.analytics.google.com',
  ANALYTICS_SCRIPTS,
]

/**
 * Returns the Content-Security-Policy. Images may come from any HTTPS host, because the platform serves them through
 * signed URLs.
 */
function contentPolicy(scripts: string[], settings: Settings): string {
  const hosts = [settings.VITE_API_BASE_URL, settings.VITE_HOSTED_AUTH_URL].flatMap((address) =>
    address && address !== 'same-origin' ? [new URL(address).origin] : [],
  )
  const feeds = hosts.map((host) => host.replace(/^http/, 'ws'))
  const cloud = settings.VITE_CLOUD_API_KEY ? CLOUD_SERVICES : []
  const analytics = settings.VITE_CLOUD_MEASUREMENT_ID ? [ANALYTICS_SCRIPTS] : []
  const fonts = [settings.VITE_FONT_STYLES_HOST, settings.VITE_FONT_FILES_HOST].flatMap((host) => host || [])
  const hashes = scripts.map((script) => `'sha256-${createHash('sha256').update(script).digest('base64')}'`)
  const rules = {
    'default-src': ["'self'"],
    'script-src': ["'self'", ...hashes, ...analytics],
    'style-src': ["'self'", ...fonts],
    'font-src': ["'self'", 'data:', ...fonts],
    'img-src': ["'self'", 'https:', 'data:', 'blob:', ...hosts],
    'connect-src': ["'self'", ...hosts, ...feeds, ...cloud],
    'worker-src': ["'self'", 'blob:'],
    'object-src': ["'none'"],
    'base-uri': ["'none'"],
    'form-action': ["'none'"],
  }
  return Object.entries(rules)
    .map(([name, sources]) => [name, ...new Set(sources)].join(' '))
    .join('; ')
}

const INLINE_SCRIPT = /<script(?![^>]*\ssrc=)[^>]*>([\s\S]*?)<\/script>/g

/**
 * Moves the import map before the first script, because an inline script preloads modules and browsers only accept an
 * import map before the first module is requested.
 */
function withMapFirst(html: string): string {
  const [map = ''] = /<script type="importmap">.*?<\/script>/s.exec(html) ?? []
  return html.replace(map, '').replace('<script>', () => `${map}\n    <script>`)
}

/**
 * Inlines the first script, and adds a Content-Security-Policy that blocks all inline scripts not present in the
 * build.
 */
export function pageScriptPlugin(file: string): Plugin[] {
  let settings: Settings = {}
  return [
    {
      name: 'first-script',
      configResolved({ env }) {
        settings = env
      },
      transformIndexHtml: {
        order: 'pre',
        async handler(html) {
          const source = (await readFile(file, 'utf8')).replaceAll(/^\s*\/\/.*\n/gm, '')
          return html.replace(`<script src="/${file}"></script>`, () => `<script>\n${source}</script>`)
        },
      },
    },
    {
      name: 'content-policy',
      apply: 'build',
      enforce: 'post',
      generateBundle: {
        order: 'post',
        handler(_options, bundle) {
          const page = bundle['index.html']
          if (page?.type !== 'asset') return
          const html = withMapFirst(String(page.source))
          const scripts = [...html.matchAll(INLINE_SCRIPT)].map(([, script]) => script!)
          const policy = contentPolicy(scripts, settings)
          page.source = html.replace('<meta charset="utf-8" />', (charset) =>
            [charset, `<meta http-equiv="Content-Security-Policy" content="${policy}" />`].join('\n    '),
          )
        },
      },
    },
  ]
}
