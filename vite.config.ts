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

/** The frame of all signed-in pages and Home, with which most people begin. */
const firstPage = importedFrom([
  'src/app/UserSession.tsx',
  'src/app/chrome/AdminChrome.tsx',
  'src/app/NotFoundPage.tsx',
  'src/app/pageData.ts',
  'src/app/pages.ts',
  'src/dashboards/index.tsx',
  'src/data/attentionQueries.ts',
])

/**
 * Few files for each page, instead of one for each module that two pages share. A group also takes in what its modules
 * import, unless a group above has it, so nothing in `shell/` may import spreadsheets statically.
 */
const fileGroups = [
  // The sign-in page must stay small whatever the other pages need.
  { name: 'start', tags: ['$initial' as const] },
  { name: 'visitors', test: /src.onboarding.login/ },
  { name: 'sign-in', test: /src.onboarding.(kit|signIn|welcome|forgot|verify)/ },
  { name: 'signed-in', test: (id: string) => firstPage.has(id) },
  // The texts of all notifications: only for who sends or lists them.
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
    // Last: it must know all scripts of the page.
    pageScriptPlugin('src/app/first-script.js'),
    mode === 'standin' && standinPlugin(),
  ],
  // React has had this hook itself for long: the page needs no second one.
  resolve: { alias: { 'use-sync-external-store/shim/with-selector': 'use-sync-external-store/with-selector' } },
  server: { port: 5173 },
  build: {
    manifest: true,
    // A changed file keeps the names of those that import it, so a release is fetched anew only where it differs.
    chunkImportMap: true,
    modulePreload: { polyfill: false },
    target: 'es2022',
    rolldownOptions: {
      output: { codeSplitting: { groups: fileGroups } },
      // `pageData.ts` imports what each page asks for, wherever the groups have put it.
      checks: { ineffectiveDynamicImport: false },
    },
  },
}))
