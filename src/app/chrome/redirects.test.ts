import { expect, test } from 'vitest'
import { ADMIN_NAV_SECTIONS } from '../../core/pages/navigation.ts'
import { visibleNavigation } from '../../core/pages/useVisibleNavigation.ts'
import { createUnknownSetupGate, type SetupGateState } from '../../onboarding/setup/setupGate.ts'
import { pageRedirect } from './redirects.ts'

const open = createUnknownSetupGate()
const unfinished: SetupGateState = {
  status: 'ready',
  coreComplete: false,
  allowedPathnames: new Set(['/', '/setup', '/classes']),
}
const menu = (...routes: string[]) => visibleNavigation(ADMIN_NAV_SECTIONS, (route) => routes.includes(route))

test.each([
  ['an open page', { path: '/fees' }, null],
  ['a page closed to the role', { path: '/fees', closedToRole: true, sections: menu('/students') }, '/students'],
  ['a closed page and an empty menu', { path: '/fees', closedToRole: true, sections: [] }, null],
  ['the set-up page, which no role includes', { path: '/setup', closedToRole: true }, null],
  [
    'the inbox, which is open to every user',
    { path: '/notifications', closedToRole: true, moduleEnabled: false },
    null,
  ],
  ['the terms, which no role includes', { path: '/terms', closedToRole: true, gate: unfinished }, null],
  ['a mistyped address', { path: '/feez', closedToRole: true, gate: unfinished }, null],
  ['a switched-off module', { path: '/fees', moduleEnabled: false }, '/'],
  [
    'a switched-off module without Home',
    { path: '/fees', moduleEnabled: false, sections: menu('/photos', '/leave') },
    '/photos',
  ],
  ['a page that the set-up needs', { path: '/classes', gate: unfinished }, null],
  ['a page below it', { path: '/classes/8', gate: unfinished }, '/setup'],
])('%s', (_, state, target) => {
  const page = { closedToRole: false, moduleEnabled: true, gate: open, sections: menu('/', '/students'), ...state }
  expect(pageRedirect(page)).toBe(target)
})

test('a limited role in an unfinished institute ends on the set-up page, not in a redirect loop', () => {
  const sections = menu('/student-attendance')
  const visited = ['/student-attendance']
  for (let target: string | null = '/student-attendance'; target && visited.length < 6; ) {
    const path: string = target
    target = pageRedirect({
      path,
      closedToRole: path !== '/student-attendance',
      moduleEnabled: true,
      gate: unfinished,
      sections,
    })
    if (target) visited.push(target)
  }
  expect(visited).toEqual(['/student-attendance', '/setup'])
})
