import { expect, test } from 'vitest'

const SOURCES = import.meta.glob<string>(['./*/**/*.{ts,tsx}'], { eager: true, query: '?raw', import: 'default' })

/** The order in ARCHITECTURE.md. All other features come next, share one position and never import each other. */
const ORDER = ['core', 'shell', 'data', 'people', 'academics']
const LAST = ['demo', 'app']
const placeOf = (folder: string) => ORDER.indexOf(folder) + 1 || ORDER.length + 1 + LAST.indexOf(folder) + 1

const folderOf = (path: string) => path.split('/')[1]!

test('a folder imports only from folders to its left', () => {
  const root = 'file:///'
  const crossings = Object.entries(SOURCES).flatMap(([path, source]) =>
    [...source.matchAll(/(?:from|import)[ (]*['"](\.[^'"]+)['"]/g)].map(([, target]) => {
      const { pathname } = new URL(target!, new URL(path, root))
      return { path, from: folderOf(path), to: folderOf(pathname) }
    }),
  )
  const isFolder = (folder: string) => Object.keys(SOURCES).some((path) => folderOf(path) === folder)
  // `demo` must not be imported at all, because demonstration data is not part of the application.
  const wrong = crossings.filter(
    ({ from, to }) => from !== to && isFolder(to) && (to === 'demo' || placeOf(to) >= placeOf(from)),
  )
  expect(wrong.map(({ path, to }) => `${path} imports from ${to}`)).toEqual([])
  expect(crossings.some(({ from, to }) => from === 'app' && to === 'people')).toBe(true)
})
