import react from '@vitejs/plugin-react'
import { defineConfig } from 'vite'
import { pushWorkerPlugin } from './build/push-worker-plugin.ts'
import { webFontsPlugin } from './build/web-fonts-plugin.ts'
import { standinPlugin } from './standin/vite-plugin.ts'

export default defineConfig(({ mode }) => ({
  plugins: [
    react(),
    webFontsPlugin(),
    pushWorkerPlugin('src/sw/push-worker.ts', 'firebase-messaging-sw.js'),
    mode === 'standin' && standinPlugin(),
  ],
  server: { port: 5173 },
  build: { manifest: true, target: 'es2022' },
}))
