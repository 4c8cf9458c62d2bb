import { readSetting } from '../../core/settings.ts'

const LOCAL_HOSTS = new Set(['localhost', '127.0.0.1'])

/** The platform's other applications. Beside a local run each has a port of its own. */
const PORTALS = {
  admissions: { port: 5177, setting: 'VITE_ADMISSIONS_PORTAL_URL' },
  careers: { port: 5176, setting: 'VITE_CAREERS_PORTAL_URL' },
  /** Of families and teachers. Certificates name it, too. */
  harbelle: { port: 5174, setting: 'VITE_HARBELLE_URL' },
} as const

/** The address of a page in a portal; null where the deployment names none. */
export function portalUrl(portal: keyof typeof PORTALS, path: string): string | null {
  const { port, setting } = PORTALS[portal]
  const { protocol, hostname } = globalThis.location
  const base = LOCAL_HOSTS.has(hostname) ? `${protocol}//${hostname}:${port}` : readSetting(setting).replace(/\/+$/, '')
  return base ? base + path : null
}
