import { beforeEach, expect, test, vi } from 'vitest'
import { bindRegisteredInstituteTenant, bindTenantOfInstitute } from '../../core/tenant/registeredTenant.ts'
import { forgetTenant, getTenantScope } from '../../core/tenant/scope.ts'
import { FakeStorage } from '../../core/testing/fakeStorage.ts'
import { isCollegeMode, listClassSectionOptions, sectionKeysToLabels } from '../../data/device/academicStructure.ts'
import {
  findFacultyMember,
  listActiveSubjectNames,
  listFacultyDirectory,
  listSubjectCatalog,
  subjectsByGradeLabel,
  suggestTeachersForSubject,
} from './subjectDirectory.ts'

const INSTITUTE = '9f1c7a52-5a3e-4d0b-8a11-2b7c6d5e4f30'
let stored: FakeStorage

beforeEach(() => {
  stored = new FakeStorage()
  vi.stubGlobal('localStorage', stored)
})

const registerTenant = () =>
  bindRegisteredInstituteTenant({
    instituteId: INSTITUTE,
    instituteName: 'Green Valley',
    principalEmail: ' A@B.example ',
  })

test.each([
  ['nothing', {}, 'multi_institute'],
  ['a demonstration profile', { tavrin_demo_profile: 'inter_college' }, 'inter_college'],
  ['an unknown profile', { tavrin_demo_profile: 'constructor' }, 'multi_institute'],
  [
    'a tenant without id',
    { 'tavrin.admin.activeTenant.v1': '{"mode":"registered","instituteId":" "}' },
    'multi_institute',
  ],
  ['damage', { 'tavrin.admin.activeTenant.v1': '[null]' }, 'multi_institute'],
])('the scope with %s stored', (_, entries, scope) => {
  for (const [key, text] of Object.entries(entries)) stored.setItem(key, text)
  expect(getTenantScope()).toBe(scope)
})

test('a registered institute has its own, empty lists', () => {
  const tenant = registerTenant()
  expect(tenant).toMatchObject({ principalName: 'Principal', principalEmail: 'a@b.example' })
  expect(registerTenant()).toEqual(tenant)
  expect(getTenantScope()).toBe(`reg.${INSTITUTE}`)
  expect(listSubjectCatalog()).toEqual([])
  expect(suggestTeachersForSubject('PHY 201', 'Physics')).toEqual([])
  expect(findFacultyMember('T-002')).toMatchObject({ department: 'Physics', experienceYears: 12 })
  expect(listClassSectionOptions().map((option) => option.label)).toEqual([
    'Grade 9 · Sec A',
    'Grade 10 · Sec A',
    'Grade 11 · Sec A',
    'Grade 12 · Sec A',
  ])
  expect(sectionKeysToLabels(['Grade 10::A', 'grade 10::a', '10::b'])).toEqual([
    'Grade 10 · Sec A',
    'Grade 10 · Sec A',
    '10 · Sec b',
  ])
})

test('the tenant goes with its user and comes back with its institute, never with another one', () => {
  registerTenant()
  forgetTenant()
  expect(Object.values(stored).join()).not.toMatch(/Green Valley|a@b/)
  bindTenantOfInstitute(INSTITUTE, 'Green Valley')
  expect(getTenantScope()).toBe(`reg.${INSTITUTE}`)
  bindTenantOfInstitute('1c3d7a52-5a3e-4d0b-8a11-2b7c6d5e4f30', 'Ashoka')
  expect(getTenantScope()).toBe('multi_institute')
})

test('the demonstration school suggests who teaches the subject', () => {
  expect(listFacultyDirectory()).toHaveLength(8)
  expect(suggestTeachersForSubject('MTH 101', 'Mathematics')).toMatchObject([
    { id: 'T-001', subjects: ['Mathematics', 'MTH 101', 'Mathematics', 'MTH 204'], experienceYears: 14 },
  ])
  expect(findFacultyMember('T-003')).toBeUndefined()
  expect(
    subjectsByGradeLabel()
      .get('Class 10')
      ?.map((subject) => subject.code),
  ).toContain('MTH 101')
})

test('the demonstration college', () => {
  stored.setItem('tavrin_demo_profile', 'inter_college')
  expect(isCollegeMode()).toBe(true)
  expect(suggestTeachersForSubject('CIV 101', 'Civics').map((entry) => entry.id)).toEqual(['T-001'])
  expect(subjectsByGradeLabel().get('MPC · 1st Year')).toHaveLength(9)
  expect(listClassSectionOptions()).toHaveLength(28)
})

test.each(['{}', '[null]', '{bad', '[{"id":"S-1","name":"Yoga"}]'])(
  'a stored catalogue of %s leaves no blank page',
  (text) => {
    stored.setItem('tavrin.admin.subjects.v2.multi_institute', text)
    stored.setItem('tavrin.admin.teachers.v2.multi_institute', text)
    expect(() => [listActiveSubjectNames(), suggestTeachersForSubject('X', 'x'), subjectsByGradeLabel()]).not.toThrow()
  },
)
