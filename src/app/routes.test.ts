import { readFileSync } from 'node:fs'
import { createMemoryHistory } from '@tanstack/react-router'
import { expect, test } from 'vitest'
import { pages } from './pages.ts'
import { createAdminRouter } from './router.ts'
import { visitorPages } from './visitorPages.ts'

/** "/students/students._id" for the page "students._id", so that each record page has a different id. */
const addressOf = (name: string) => `/${name.replace(/^index$|\.index$/, '').replace('._id', `/${name}`)}`

interface FoundRoute {
  options: { component: { displayName?: string }; head: (context: object) => { meta: { title: string }[] } }
}

test('each page opens at its own address, under a title of its own', () => {
  const router = createAdminRouter()
  const titles = Object.keys({ ...pages, ...visitorPages }).map((name) => {
    const address = addressOf(name)
    const [, params, route] = router.getMatchedRoutes(address) as unknown as [unknown, object, FoundRoute | undefined]
    const page = Object.entries(visitorPages).find(([, component]) => component === route?.options.component)?.[0]
    expect(page ?? route?.options.component.displayName, `the page at ${address}`).toBe(name)
    return route!.options.head({ match: { pathname: address }, params }).meta[0]!.title
  })
  expect(titles.filter((title, index) => titles.indexOf(title) !== index)).toEqual([])
})

test.each([
  ['/login/', '/login'],
  ['/Students/7aB2/', '/students/7aB2'],
  ['/', '/'],
])('the address %s means %s', (address, path) => {
  const router = createAdminRouter()
  router.update({ ...router.options, history: createMemoryHistory({ initialEntries: [address] }) })
  expect(router.latestLocation.pathname).toBe(path)
})

test('each page has its own file, named after its route', () => {
  const source = readFileSync('src/app/pages.ts', 'utf8') + readFileSync('src/app/visitorPages.ts', 'utf8')
  const files = [...source.matchAll(/^ {2}'?([\w.-]+)'?: .*import\('\.\.\/\w+\/(.+)\.tsx'\)/gm)]
  expect(files.length).toBeGreaterThan(10)
  for (const [, page, file] of files) expect(file).toBe(page)
})
