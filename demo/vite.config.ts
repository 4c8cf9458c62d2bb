import { fileURLToPath } from 'node:url'
import react from '@vitejs/plugin-react'
import { defineConfig } from 'vite'

const fromRoot = (path: string) => fileURLToPath(new URL(`../${path}`, import.meta.url))

/**
 * The preview page: views on demonstration data that no page of the application has. It has a port of its own, as it
 * fills the storage that the application would read.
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
