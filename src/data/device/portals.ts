import { readSetting } from '../../core/settings.ts'

const LOCAL_HOSTS = new Set(['localhost', '127.0.0.1'])

/** The platform's other applications. In local development, each has its own port. */
const PORTALS = {
  admissions: { port: 5177, setting: 'VITE_ADMISSIONS_PORTAL_URL' },
  careers: { port: 5176, setting: 'VITE_CAREERS_PORTAL_URL' },
  /** The application for families and teachers. */
  harbelle: { port: 5174, setting: 'VITE_HARBELLE_URL' },
} as const

/** URL of a page in a portal, or null if the deployment has no URL for the portal. */
export function portalUrl(portal: keyof typeof PORTALS, path: string): string | null {
  const { port, setting } = PORTALS[portal]
  const { protocol, hostname } = globalThis.location
  const base = LOCAL_HOSTS.has(hostname) ? `${protocol}//${hostname}:${port}` : readSetting(setting).replace(/\/+$/, '')
  return base ? base + path : null
}
