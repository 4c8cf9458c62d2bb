import { afterEach, expect, test, vi } from 'vitest'
import { assertProductionApiConfig, getSupabaseBrowserConfig, readApiBaseUrl } from './settings.ts'

afterEach(() => {
  vi.unstubAllEnvs()
  vi.unstubAllGlobals()
})

test('a build that lacks a back end says which settings to fill', () => {
  expect(() => assertProductionApiConfig()).not.toThrow()
  vi.stubEnv('VITE_HOSTED_AUTH_KEY', '  ')
  vi.stubEnv('VITE_API_BASE_URL', '')
  expect(() => assertProductionApiConfig()).toThrow(
    'Production API auth is misconfigured. Set: VITE_HOSTED_AUTH_KEY, VITE_API_BASE_URL',
  )
  expect(getSupabaseBrowserConfig()).toBeNull()
})

test('the URL of a service has no trailing slash, so that paths can be appended', () => {
  vi.stubEnv('VITE_HOSTED_AUTH_URL', 'https://auth.test//')
  expect(getSupabaseBrowserConfig()?.url).toBe('https://auth.test')
})

test('"same-origin" stands for the host of the page', () => {
  vi.stubGlobal('location', { origin: 'https://school.test' })
  vi.stubEnv('VITE_API_BASE_URL', 'same-origin')
  expect(readApiBaseUrl()).toBe('https://school.test')
})
