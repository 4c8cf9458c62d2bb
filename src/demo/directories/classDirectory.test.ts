import { beforeEach, expect, test, vi } from 'vitest'
import { loadClassDirectory } from './classDirectory.ts'

const stored = new Map<string, string>()

beforeEach(() => {
  stored.clear()
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, text: string) => stored.set(key, text),
  })
})

test('the class directory is what the device holds, and else the structure in force', () => {
  stored.set('tavrin_demo_profile', 'inter_college')
  const [group] = loadClassDirectory()
  expect(group).toMatchObject({ departmentCode: expect.any(String) as string, subjectTeacherAssignments: {} })
  expect(group?.timetableGrade).toContain(`${group?.departmentCode} · `)

  stored.set(
    'tavrin.admin.activeTenant.v1',
    JSON.stringify({ mode: 'registered', instituteId: 'i1', instituteName: 'Green Valley' }),
  )
  expect(loadClassDirectory()).toEqual([])
  const key = 'tavrin.admin.classes.v2.reg.i1'
  stored.set(key, '[{"id":"c1","levelId":"10","room":"4"}]')
  expect(loadClassDirectory()).toEqual([{ id: 'c1', levelId: '10', room: '4', subjectTeacherAssignments: {} }])
  stored.set(key, '{"id":"c1"}')
  expect(loadClassDirectory()).toEqual([])
})
