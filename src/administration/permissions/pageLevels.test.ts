/*
 * Checks that only real changes are kept, and that applying them to the role gives the expected
 * number of open pages.
 */
import { expect, test } from 'vitest'
import type { RoutePermissionLevel } from '../../core/access/permissions.ts'
import { ACCESS_ROUTE_CATALOG, withChanges } from '../../data/administration/accessRoles.ts'
import { levelForAllPages, openPageCount, withoutUnchanged } from './pageLevels.ts'

/** `/hostel` stands for a page that only a newer version of the application has. */
const role: Record<string, RoutePermissionLevel> = { '/fees': 'read', '/students': 'none', '/hostel': 'full' }

// Two pages are open at first, "/fees" and "/hostel". Under "nothing", "/students" is not sent
// because it is already "none", while the unknown "/hostel" is removed with null. "Everything" has
// no expected changes, as they depend on the catalogue.
test.each([
  ['a page that was raised', { '/fees': 'full' }, { '/fees': 'full' }, 2],
  ['a page that was ticked and cleared again', { '/leave': 'none' }, {}, 2],
  ['a page that has its old level again', { '/fees': 'read' }, {}, 2],
  ['everything', levelForAllPages(role, 'full'), undefined, ACCESS_ROUTE_CATALOG.length],
  ['nothing', levelForAllPages(role, 'none'), { '/fees': 'none', '/hostel': null }, 0],
] as const)('%s', (_, chosen, sent, open) => {
  const changes = withoutUnchanged(role, chosen)
  if (sent) expect(changes).toEqual(sent)
  expect(openPageCount(withChanges(role, changes))).toBe(open)
})
