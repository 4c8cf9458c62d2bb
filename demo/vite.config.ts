import { fileURLToPath } from 'node:url'
import react from '@vitejs/plugin-react'
import { defineConfig } from 'vite'

const fromRoot = (path: string) => fileURLToPath(new URL(`../${path}`, import.meta.url))

/**
 * The preview page shows views on demonstration data that the application does not include. It has its own port,
 * because it writes to storage keys that the application would read.
 */
export default defineConfig({
  mode: 'demo',
  root: fromRoot('demo'),
  envDir: fromRoot('demo'),
  publicDir: fromRoot('public'),
  plugins: [react()],
  build: { outDir: fromRoot('node_modules/.cache/demo-build'), emptyOutDir: true, target: 'es2022' },
  server: { port: 5178, strictPort: true },
  preview: { port: 5178, strictPort: true },
})
