import type { Plugin } from 'vite'

type Settings = Record<string, string | undefined>

const OWN_MACHINE = /^http:\/\/(localhost|127\.0\.0\.1)(:|\/|$)/

function addressProblem(address: string): string | null {
  if (!address) return 'is missing'
  if (address === 'same-origin') return null
  if (!address.startsWith('https://') && !OWN_MACHINE.test(address)) return 'has to begin with "https://"'
  const [path] = /\/(api|auth)\/v1\/*$/.exec(address) ?? []
  return path ? `has to end before "${path}"` : null
}

/** What is wrong with the settings of a build, a line for each. */
export function settingsProblems(settings: Settings): string[] {
  const read = (name: string) => settings[name]?.trim() ?? ''
  const found = {
    VITE_API_BASE_URL: addressProblem(read('VITE_API_BASE_URL')),
    VITE_HOSTED_AUTH_URL: addressProblem(read('VITE_HOSTED_AUTH_URL')),
    VITE_HOSTED_AUTH_KEY: read('VITE_HOSTED_AUTH_KEY') ? null : 'is missing',
    VITE_DATA_MODE: read('VITE_DATA_MODE').toLowerCase() === 'api' ? null : 'has to be "api"',
  }
  return Object.entries(found).flatMap(([name, problem]) => (problem ? [`${name} ${problem}`] : []))
}

/** Without them the build would end well, and its users could not sign in. */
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
