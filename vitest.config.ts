import react from '@vitejs/plugin-react'
import { playwright } from '@vitest/browser-playwright'
import { defineConfig } from 'vitest/config'
import { testLaunchOptions } from './scripts/browser.mjs'

// The time zone of the institutes. On a device with another one, the application shows a warning.
process.env.TZ = 'Asia/Kolkata'

/** Long timeouts, so that tests pass on a busy machine. */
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
          // Loading the modules again for each file takes longer than the tests.
          isolate: false,
          setupFiles: ['src/core/testing/leaveTidy.ts'],
          ...patience,
          include: ['{src,standin,build}/**/*.test.ts'],
        },
      },
      {
        mode: 'standin',
        plugins: [react()],
        // Without this, a package first imported during a run is bundled late, with a second copy of React.
        optimizeDeps: {
          entries: ['src/app/main.tsx', 'src/**/*.{ts,tsx}'],
          include: ['react/jsx-dev-runtime', 'vitest-browser-react'],
        },
        test: {
          name: 'page',
          ...patience,
          include: ['src/**/*.test.tsx'],
          // Menus measure themselves, so tests need the real styles.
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
