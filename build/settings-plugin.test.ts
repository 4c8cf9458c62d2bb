/*
 * Runs `settingsProblems` on a table of cases, each pairing a set of settings with the complete
 * list of messages expected for it.
 */
import { expect, test } from 'vitest'
import { settingsProblems } from './settings-plugin.ts'

/**
 * Yields no problems by itself. The rows override only the values that they examine, so each
 * expected message comes from an override.
 */
const complete = {
  VITE_API_BASE_URL: 'https://api.school.example',
  VITE_HOSTED_AUTH_URL: 'same-origin',
  VITE_HOSTED_AUTH_KEY: 'key',
  VITE_DATA_MODE: 'api',
}

test.each([
  ['complete settings', complete, []],
  ['a service on this machine', { ...complete, VITE_API_BASE_URL: 'http://localhost:8080' }, []],
  [
    'an address without https',
    { ...complete, VITE_API_BASE_URL: 'api.school.example' },
    ['VITE_API_BASE_URL has to begin with "https://"'],
  ],
  [
    'an address with the path of the requests',
    { ...complete, VITE_API_BASE_URL: 'https://school.example/api/v1/' },
    ['VITE_API_BASE_URL has to end before "/api/v1/"'],
  ],
  [
    'hosts written the other way round',
    { ...complete, VITE_CAREERS_PORTAL_URL: 'careers.example', VITE_SUPPORT_HELP_HOST: 'https://help.example' },
    ['VITE_CAREERS_PORTAL_URL has to begin with "https://"', 'VITE_SUPPORT_HELP_HOST has to be without "https://"'],
  ],
  [
    'no settings',
    {},
    [
      'VITE_API_BASE_URL is missing',
      'VITE_HOSTED_AUTH_URL is missing',
      'VITE_HOSTED_AUTH_KEY is missing',
      'VITE_DATA_MODE has to be "api"',
    ],
  ],
])('%s', (_, settings, problems) => {
  // The comparison includes the order, so a row lists its messages in the order in which
  // `settingsProblems` adds the settings.
  expect(settingsProblems(settings)).toEqual(problems)
})
