import react from '@vitejs/plugin-react'
import { defineConfig } from 'vite'
import { importedFrom } from './build/importedFrom.ts'
import { narrowScriptsPlugin } from './build/narrow-scripts-plugin.ts'
import { pageScriptPlugin } from './build/page-script-plugin.ts'
import { pushWorkerPlugin } from './build/push-worker-plugin.ts'
import { settingsPlugin } from './build/settings-plugin.ts'
import { startFilesPlugin } from './build/start-files-plugin.ts'
import { webFontsPlugin } from './build/web-fonts-plugin.ts'
import { standinPlugin } from './standin/vite-plugin.ts'

/** The frame of all signed-in pages, and Home, where most users start. */
const firstPage = importedFrom([
  'src/app/UserSession.tsx',
  'src/app/chrome/AdminChrome.tsx',
  'src/app/NotFoundPage.tsx',
  'src/app/pageData.ts',
  'src/app/pages.ts',
  'src/dashboards/index.tsx',
  'src/data/dashboards/attentionQueries.ts',
])

/**
 * Bundles modules into a few files per page, instead of one for each module that two pages share. A group also
 * includes the imports of its modules, unless an earlier group has them, so nothing in `shell/` may import
 * spreadsheets statically.
 */
const fileGroups = [
  // The sign-in page must stay small whatever the other pages need.
  { name: 'start', tags: ['$initial' as const] },
  { name: 'visitors', test: /src.onboarding.login/ },
  { name: 'sign-in', test: /src.onboarding.(kit|signIn|welcome|forgot|verify)/ },
  { name: 'signed-in', test: (id: string) => firstPage.has(id) },
  // Texts of all notifications, loaded only by pages that send or list them.
  { name: 'notices', test: /src.data.notices/, minShareCount: 2 },
  { name: 'kit', test: /src.shell.(?!charts)|lucide-react/, minShareCount: 2 },
  { name: 'shared', test: /src.(core|data|dashboards|people.PersonAvatar)|react-query/, minShareCount: 2 },
  { name: 'people', test: /src.people.(?!import)/, minShareCount: 2 },
]

export default defineConfig(({ mode }) => ({
  plugins: [
    react(),
    settingsPlugin(),
    webFontsPlugin(),
    pushWorkerPlugin('src/sw/push-worker.ts', 'firebase-messaging-sw.js'),
    narrowScriptsPlugin(),
    startFilesPlugin({
      pages: ['src/app/pages.ts', 'src/app/visitorPages.ts'],
      signedIn: 'src/app/signedInParts.ts',
      sessionKey: 'tv_admin_session_v1',
      signedOutPage: 'welcome',
      firstReads: { login: '/api/v1/auth/staff/institutes' },
    }),
    // Must come last, because its policy lists all scripts that the other plugins add.
    pageScriptPlugin('src/app/first-script.js'),
    mode === 'standin' && standinPlugin(),
  ],
  // React includes this hook, so the polyfill is not needed.
  resolve: { alias: { 'use-sync-external-store/shim/with-selector': 'use-sync-external-store/with-selector' } },
  server: { port: 5173 },
  build: {
    manifest: true,
    // Lets files import each other through an import map. A changed file then leaves the names of its importers
    // unchanged, so that after a release browsers fetch only the files that differ.
    chunkImportMap: true,
    modulePreload: { polyfill: false },
    target: 'es2022',
    rolldownOptions: {
      output: { codeSplitting: { groups: fileGroups } },
      // `pageData.ts` imports queries dynamically, even those that end up in a file already loaded.
      checks: { ineffectiveDynamicImport: false },
    },
  },
}))
