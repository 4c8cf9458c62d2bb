import { beforeAll, expect, test } from 'vitest'
import { openSchool, type School } from '../testing.ts'
import { updateAccessRole } from './accessRoles.ts'
import { loadPermissionsAccess } from './permissionsAccess.ts'

let school: School
beforeAll(async () => {
  school = await openSchool()
})

test('roles stay in reach when the staff cannot be read, but nothing is shown without the roles', async () => {
  await school.failNext('/staff', 500, 'Down')
  const access = await loadPermissionsAccess(school.instituteId)
  expect(access).toMatchObject({ staffAccounts: [], staffCatalogFailed: true, teachersCatalogFailed: false })
  expect(Object.keys(access.teachers[0]!)).toEqual(['id', 'displayName', 'email', 'phone'])
  expect((await loadPermissionsAccess(school.instituteId)).staffAccounts).toHaveLength(12)

  await school.failNext('/access-roles', 500, 'Database down')
  await expect(loadPermissionsAccess(school.instituteId)).rejects.toThrow('Database down')
})

test('two people who change different pages of a role do not undo each other', async () => {
  const { roles } = await loadPermissionsAccess(school.instituteId)
  // Both people start from this version of the role.
  const role = roles.find(({ name }) => name === 'Fee viewer')!
  await updateAccessRole(role, { permissions: { '/leave': 'full', '/students': null } })
  const changed = await updateAccessRole(role, { name: 'Fee desk', permissions: { '/fees': 'full' } })
  expect(changed).toMatchObject({ name: 'Fee desk', permissions: { '/': 'read', '/leave': 'full', '/fees': 'full' } })
  expect(changed.permissions).not.toHaveProperty('/students')
})
