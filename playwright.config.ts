import { defineConfig } from '@playwright/test'
import { testLaunchOptions } from './scripts/browser.mjs'
import { standinBuild } from './scripts/standin-build.mjs'

// `npm test` takes a free one, so that two checkouts can be tested at the same time.
const port = Number(process.env.PORT ?? 47_331)

const options = `--mode standin --outDir ${standinBuild}`
const buildFirst = process.env.SKIP_BUILD ? '' : `npx vite build ${options} --logLevel warn && `

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  // One more try where the machine is shared; the report names what needed it.
  retries: process.env.CI ? 1 : 0,
  // A busy machine is slow, not broken.
  timeout: 90_000,
  expect: { timeout: 15_000 },
  // Recording each journey would take half as much time again: `--trace on` does it for the one in question.
  use: { baseURL: `http://localhost:${port}`, launchOptions: testLaunchOptions, trace: 'on-first-retry' },
  webServer: {
    command: `${buildFirst}npx vite preview ${options} --port ${port} --strictPort`,
    url: `http://localhost:${port}/`,
  },
})
