import { expect, test } from 'vitest'

const SOURCES = import.meta.glob<string>(['./*/**/*.{ts,tsx}'], { eager: true, query: '?raw', import: 'default' })

/** From left to right, as ARCHITECTURE.md draws them. All other features stand in one place and never meet. */
const ORDER = ['core', 'shell', 'data', 'people', 'academics']
const LAST = ['demo', 'app']
const placeOf = (room: string) => ORDER.indexOf(room) + 1 || ORDER.length + 1 + LAST.indexOf(room) + 1

const roomOf = (path: string) => path.split('/')[1]!

test('a room imports only from rooms to its left', () => {
  const root = 'file:///'
  const crossings = Object.entries(SOURCES).flatMap(([path, source]) =>
    [...source.matchAll(/(?:from|import)[ (]*['"](\.[^'"]+)['"]/g)].map(([, target]) => {
      const { pathname } = new URL(target!, new URL(path, root))
      return { path, from: roomOf(path), to: roomOf(pathname) }
    }),
  )
  const isHouse = (room: string) => Object.keys(SOURCES).some((path) => roomOf(path) === room)
  // Demonstration data is no part of the application: only its preview page, beside `src/`, shows it.
  const wrong = crossings.filter(
    ({ from, to }) => from !== to && isHouse(to) && (to === 'demo' || placeOf(to) >= placeOf(from)),
  )
  expect(wrong.map(({ path, to }) => `${path} imports from ${to}`)).toEqual([])
  expect(crossings.some(({ from, to }) => from === 'app' && to === 'people')).toBe(true)
})
