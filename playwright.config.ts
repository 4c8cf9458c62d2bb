import { defineConfig } from '@playwright/test'
import { testLaunchOptions } from './scripts/browser.mjs'
import { standinBuild } from './scripts/standin-build.mjs'

// The time zone of the institutes. On a device with another one, the application shows a warning.
process.env.TZ = 'Asia/Kolkata'

// `npm test` passes a free port, so that two checkouts can be tested at the same time. Any port must be below 32768: the
// system gives higher ones to the connections of browsers, and the server then cannot start.
const port = Number(process.env.PORT ?? 27_331)

const options = `--mode standin --outDir ${standinBuild}`
const buildFirst = process.env.SKIP_BUILD ? '' : `npx vite build ${options} --logLevel warn && `

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  // CI machines may be shared, so retry once. The report lists such tests as flaky.
  retries: process.env.CI ? 1 : 0,
  // Long timeouts, so that tests pass on a busy machine.
  timeout: 90_000,
  expect: { timeout: 15_000 },
  // Recording every test would take half as much time again, so record only retries. `--trace on` records any test.
  use: { baseURL: `http://localhost:${port}`, launchOptions: testLaunchOptions, trace: 'on-first-retry' },
  webServer: {
    command: `${buildFirst}npx vite preview ${options} --port ${port} --strictPort`,
    url: `http://localhost:${port}/`,
  },
})
