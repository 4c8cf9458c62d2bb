import { useSyncExternalStore } from 'react'
import { readText, writeText } from '../../core/storage/storage.ts'
import { createStore } from '../../core/store.ts'

type ThemeMode = 'light' | 'dark'

const THEME_KEY = 'velmora-theme'
const theme = createStore<ThemeMode>('light')

function apply(mode: ThemeMode) {
  document.documentElement.classList.toggle('dark', mode === 'dark')
  theme.set(mode)
}

function choose(mode: ThemeMode) {
  writeText(THEME_KEY, mode)
  apply(mode)
}

/** Called before the first paint, so that the page doesn't flash white for users of the dark theme. */
export function applyStoredTheme() {
  apply(readText(THEME_KEY) === 'dark' ? 'dark' : 'light')
}

export function useThemeMode() {
  const mode = useSyncExternalStore(theme.subscribe, theme.get)
  return { theme: mode, set: choose, toggle: () => choose(mode === 'dark' ? 'light' : 'dark') }
}
