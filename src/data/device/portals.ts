import { readSetting } from '../../core/settings.ts'

const LOCAL_HOSTS = new Set(['localhost', '127.0.0.1'])

/** Beside a local run the portal runs on a port of its own. */
export function admissionsPortalUrl(path: string): string {
  const { protocol, hostname } = globalThis.location
  const base = LOCAL_HOSTS.has(hostname)
    ? `${protocol}//${hostname}:5177`
    : readSetting('VITE_ADMISSIONS_PORTAL_URL').replace(/\/+$/, '')
  return base + (path.startsWith('/') ? path : `/${path}`)
}
