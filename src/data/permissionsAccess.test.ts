/*
 * Checks what is left of the permissions data when one request fails: without staff the rest still
 * loads, without roles the whole load rejects. The steps share one school, so their order matters.
 */
import { beforeAll, expect, test } from 'vitest'
import { loadPermissionsAccess } from './permissionsAccess.ts'
import { openSchool, type School } from './testing.ts'

let school: School
beforeAll(async () => {
  school = await openSchool()
})

test('roles stay in reach when the staff cannot be read, but nothing is shown without the roles', async () => {
  await school.failNext('/staff', 500, 'Down')
  const access = await loadPermissionsAccess(school.instituteId)
  expect(access).toMatchObject({ staffAccounts: [], staffCatalogFailed: true, teachersCatalogFailed: false })
  // Compares the exact keys in order, so one more teacher field in the result would fail here.
  expect(Object.keys(access.teachers[0]!)).toEqual(['id', 'displayName', 'email', 'phone'])
  // The failure hit one load only, and its empty staff list is not reused by the next.
  expect((await loadPermissionsAccess(school.instituteId)).staffAccounts).toHaveLength(12)

  await school.failNext('/access-roles', 500, 'Database down')
  await expect(loadPermissionsAccess(school.instituteId)).rejects.toThrow('Database down')
})
