/*
 * Checks the settings once Vite has resolved them for a build, and stops the build with one error
 * that lists all problems found. Each check returns null or the end of a sentence, which
 * `settingsProblems` puts after the setting's name. Required services get the check for optional
 * addresses and further rules on top.
 */
import type { Plugin } from 'vite'

type Settings = Record<string, string | undefined>

const OWN_MACHINE = /^http:\/\/(localhost|127\.0\.0\.1)(:|\/|$)/

const OPTIONAL_ADDRESSES = [
  'VITE_FONT_STYLES_HOST',
  'VITE_FONT_FILES_HOST',
  'VITE_ADMISSIONS_PORTAL_URL',
  'VITE_CAREERS_PORTAL_URL',
  'VITE_HARBELLE_URL',
  'VITE_CHAT_ADDRESS',
]

function addressProblem(address: string): string | null {
  if (!address.startsWith('https://') && !OWN_MACHINE.test(address)) return 'has to begin with "https://"'
  return URL.canParse(address) ? null : 'is not an address'
}

function serviceProblem(address: string): string | null {
  if (!address) return 'is missing'
  if (address === 'same-origin') return null
  const problem = addressProblem(address)
  if (problem) return problem
  const { pathname } = new URL(address)
  return pathname === '/' ? null : `has to end before "${pathname}"`
}

/** The problems with a build's settings, one line each. */
export function settingsProblems(settings: Settings): string[] {
  // A value of nothing but spaces counts as missing.
  const read = (name: string) => settings[name]?.trim() ?? ''
  const addresses = OPTIONAL_ADDRESSES.filter((name) => read(name))
  // The order of these keys is the order of the messages.
  const found = {
    VITE_API_BASE_URL: serviceProblem(read('VITE_API_BASE_URL')),
    VITE_HOSTED_AUTH_URL: serviceProblem(read('VITE_HOSTED_AUTH_URL')),
    VITE_HOSTED_AUTH_KEY: read('VITE_HOSTED_AUTH_KEY') ? null : 'is missing',
    VITE_DATA_MODE: read('VITE_DATA_MODE').toLowerCase() === 'api' ? null : 'has to be "api"',
    ...Object.fromEntries(addresses.map((name) => [name, addressProblem(read(name))])),
    // A host without a scheme, because the page adds "https://".
    VITE_SUPPORT_HELP_HOST: read('VITE_SUPPORT_HELP_HOST').includes('://') ? 'has to be without "https://"' : null,
  }
  return Object.entries(found).flatMap(([name, problem]) => (problem ? [`${name} ${problem}`] : []))
}

/** Fails the build when required settings are missing or wrong, because users could not sign in. */
export function settingsPlugin(): Plugin {
  return {
    name: 'settings',
    apply: 'build',
    configResolved({ env }) {
      const problems = settingsProblems(env as Settings)
      if (problems.length === 0) return
      throw new Error(
        `The settings of this build are not complete; the file .env.example explains them:\n  ${problems.join('\n  ')}`,
      )
    },
  }
}
