import react from '@vitejs/plugin-react'
import { playwright } from '@vitest/browser-playwright'
import { defineConfig } from 'vitest/config'
import { launchOptions } from './scripts/browser.mjs'

export default defineConfig({
  test: {
    projects: [
      {
        mode: 'standin',
        test: { name: 'node', environment: 'node', include: ['{src,standin,build}/**/*.test.ts'] },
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
          include: ['src/**/*.test.tsx'],
          // Screens are tested as they are painted: menus measure themselves.
          setupFiles: ['src/app/styles.css'],
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({ launchOptions }),
            instances: [{ browser: 'chromium' }],
          },
        },
      },
    ],
  },
})
