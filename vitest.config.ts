import react from '@vitejs/plugin-react'
import { playwright } from '@vitest/browser-playwright'
import { defineConfig } from 'vitest/config'
import { testLaunchOptions } from './scripts/browser.mjs'

/** A busy machine is slow, not broken. */
const patience = { testTimeout: 90_000, hookTimeout: 90_000, expect: { poll: { timeout: 15_000 } } }

export default defineConfig({
  test: {
    browser: { connectTimeout: 180_000 },
    projects: [
      {
        mode: 'standin',
        test: {
          name: 'node',
          environment: 'node',
          // Loading the modules anew for each file costs more than the tests.
          isolate: false,
          setupFiles: ['src/core/testing/leaveTidy.ts'],
          ...patience,
          include: ['{src,standin,build}/**/*.test.ts'],
        },
      },
      {
        mode: 'standin',
        plugins: [react()],
        // Without this, a package first met during a run is bundled late and brings a second React.
        optimizeDeps: {
          entries: ['src/app/main.tsx', 'src/**/*.{ts,tsx}'],
          include: ['react/jsx-dev-runtime', 'vitest-browser-react'],
        },
        test: {
          name: 'page',
          ...patience,
          include: ['src/**/*.test.tsx'],
          // Screens are tested as they are painted: menus measure themselves.
          setupFiles: ['src/app/styles.css', 'src/app/signed-in.css'],
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({ launchOptions: testLaunchOptions }),
            instances: [{ browser: 'chromium' }],
          },
        },
      },
    ],
  },
})
