import { expect, test } from 'vitest'
import type { AcademicYearListItem } from '../../data/academics/academicYears.ts'
import type { SubjectListItem } from '../../data/academics/subjects.ts'
import type { ClassDto, SectionDto } from '../../data/classes/classes.ts'
import type { TeacherListItem } from '../../data/people/teachers.ts'
import type { TeacherChanges } from '../teacherWrites.ts'
import { BLANK_ONBOARDING_FORM, newTeacher, type OnboardingForm, onboardingErrors } from './onboardingForm.ts'
import { profileErrors, type TeacherProfileForm, teacherChanges, teacherProfileForm } from './profileForm.ts'
import { matchHomeroomSectionIds, teacherSectionOptions, yearOfTeachers } from './teacherSections.ts'
import type { TeacherChoices } from './useTeacherChoices.ts'

const level = (id: string, name: string, code: string, academicYearId: string) =>
  ({ id, name, code, academicYearId, status: 'active' }) as ClassDto
const section = (id: string, classId: string, code: string, academicYearId: string, more: Partial<SectionDto> = {}) =>
  ({ id, classId, code, name: code, academicYearId, status: 'active', classTeacherId: null, ...more }) as SectionDto

const classes = [
  level('old-10', 'Class 10', 'CLASS-10', 'last'),
  level('10', 'Class 10', 'CLASS-10', 'now'),
  level('9', 'Class 9', 'CLASS-9', 'now'),
]
const sections = [
  section('old-10a', 'old-10', 'A', 'last', { classTeacherId: 'meera' }),
  section('10a', '10', 'A', 'now'),
  section('10b', '10', 'B', 'now', { status: 'inactive' }),
  section('9a', '9', 'A', 'now', { classTeacherId: 'meera' }),
  section('9rose', '9', 'ROSE', 'now'),
]
const options = teacherSectionOptions({ classes, sections, activeAcademicYearId: 'now' })

test('the active sections of the active year are offered, in class order', () => {
  expect(options.map(({ value, label }) => [value, label])).toEqual([
    ['CLASS-9-A', 'Class 9 · Section A'],
    ['CLASS-9-ROSE', 'Class 9 · Section ROSE'],
    ['CLASS-10-A', 'Class 10 · Section A'],
  ])
  const beforeAnyClass = teacherSectionOptions({ classes, sections, activeAcademicYearId: 'next' })
  expect(beforeAnyClass).toHaveLength(4)
  const codeless = [{ ...section('9b', '9', '', 'now'), name: 'B', code: null } as unknown as SectionDto]
  const [offered] = teacherSectionOptions({ classes, sections: codeless, activeAcademicYearId: 'now' })
  expect(offered).toMatchObject({ value: 'CLASS-9-B', label: 'Class 9 · Section B' })
})

test('without an active year, the sections of the latest year that has some are offered', () => {
  const year = (id: string, startDate: string, status = 'completed') =>
    ({ id, startDate, status }) as AcademicYearListItem
  const past = [year('last', '2025-04-01'), year('now', '2026-04-01')]
  expect(yearOfTeachers([year('next', '2027-04-01', 'upcoming'), ...past], sections)?.id).toBe('now')
  expect(yearOfTeachers([...past, year('next', '2027-04-01', 'active')], sections)?.id).toBe('next')
})

test.each([
  ['class-10 - a', ['10a']],
  ['Class 9-rose', ['9rose']],
  ['ROSE', ['9rose']],
  // Two classes have a section A, and a wrong guess would take the homeroom from another teacher.
  ['A', []],
  ['CLASS-10-B', []],
  [' ', []],
])('a spreadsheet that says "%s" means %j', (label, ids) => {
  const ofYear = sections.filter(({ academicYearId }) => academicYearId === 'now')
  expect(matchHomeroomSectionIds([label], ofYear, classes)).toEqual(ids)
})

const subjects = [
  { id: 'phy', name: 'Physics' },
  { id: 'che', name: 'Chemistry' },
] as SubjectListItem[]
const choices: TeacherChoices = { subjects, sections: options, laterSections: [] }
const asha: OnboardingForm = { ...BLANK_ONBOARDING_FORM, name: 'Asha ', surname: ' Rao', phone: '9845012345' }

test.each<[string, Partial<OnboardingForm>, Partial<TeacherChoices>, string | null]>([
  ['no class', {}, {}, 'Assign subject classes and/or pick one homeroom class'],
  ['only a class of last year', { sectionIds: ['old'] }, {}, 'Assign subject classes and/or pick one homeroom class'],
  ['no class to choose', {}, { sections: [] }, 'Create classes and sections first, then onboard the teacher'],
  [
    'classes without subjects',
    { sectionIds: ['9a'] },
    {},
    'Select subjects this teacher teaches, or pick one homeroom class',
  ],
  [
    'no subject to choose',
    { sectionIds: ['9a'] },
    { subjects: [] },
    'Create subjects in the catalog, or pick one homeroom class',
  ],
  [
    'subjects with only a homeroom',
    { subjectIds: ['phy'], homeroomId: '9a' },
    {},
    'Select subject classes / sections for the subjects they teach',
  ],
  ['a homeroom alone', { homeroomId: '9a' }, {}, null],
  ['an activity coordinator with classes', { role: 'activity-coordinator', sectionIds: ['9a'] }, {}, null],
  ['a short number', { homeroomId: '9a', phone: '98450' }, {}, 'Enter a valid 10-digit mobile number'],
])('onboarding with %s', (_, fields, offered, error) => {
  const errors = Object.values(onboardingErrors({ ...asha, ...fields }, { ...choices, ...offered })).filter(Boolean)
  expect(errors).toEqual(error ? [error] : [])
})

test('a new teacher is assigned every chosen subject in every chosen section', () => {
  const form = { ...asha, subjectIds: ['che', 'phy'], sectionIds: ['10a', '9rose'], homeroomId: '9a' }
  expect(newTeacher(form, choices, 'school')).toMatchObject({
    displayName: 'Asha Rao',
    department: 'Physics',
    subjects: ['Physics', 'Chemistry'],
    assignedSectionLabels: ['CLASS-9-A', 'CLASS-9-ROSE', 'CLASS-10-A'],
    assignments: [
      { sectionId: '10a', subjectId: 'phy' },
      { sectionId: '10a', subjectId: 'che' },
      { sectionId: '9rose', subjectId: 'phy' },
      { sectionId: '9rose', subjectId: 'che' },
    ],
    classTeacherSectionIds: ['9a'],
  })
  expect(newTeacher({ ...form, role: 'activity-coordinator', sectionIds: [] }, choices, 'school')).toMatchObject({
    department: 'Activities',
    subjects: [],
    assignedSectionLabels: ['CLASS-9-A'],
    assignments: [],
  })
})

const meera = {
  id: 'meera',
  name: 'Meera Iyer',
  role: 'subject-teacher',
  status: 'on-leave',
  portalAccess: 'Read-only',
  email: '',
  phone: '+91 98450 12345',
  qualification: '',
  subjects: ['Physics'],
  assignedSections: ['CLASS-9-A'],
} as unknown as TeacherListItem
const later = [section('next-10a', '10', 'A', 'next', { classTeacherId: 'meera' })]

test.each<[string, Partial<TeacherProfileForm>, TeacherChanges]>([
  ['a phone number', { phone: '9845000000' }, { phone: '9845000000' }],
  ['a status', { status: 'active' }, { status: 'active' }],
  ['no birth date any more', { dateOfBirth: '' }, { dateOfBirth: '' }],
  // The form does not show next year's homeroom, but the service would remove it if it were missing.
  ['another homeroom', { homeroomId: '10a' }, { classTeacherSectionIds: ['10a', 'next-10a'] }],
  ['no homeroom', { homeroomId: '' }, { classTeacherSectionIds: ['next-10a'] }],
  ['no class any more', { sections: [] }, { assignedSectionLabels: [] }],
  ['subjects as people type them', { subjects: ' Physics,, Art ' }, { subjects: ['Physics', 'Art'] }],
  [
    'a role without subjects',
    { role: 'activity-coordinator', subjects: 'Art' },
    { subjects: [], teachingScope: 'activity_coordinator' },
  ],
])('a profile with %s sends nothing else', (_, changed, sent) => {
  expect(teacherChanges(changed, 'meera', { laterSections: later })).toEqual(sent)
})

test('the profile shows the homeroom, and a stored phone number that is too short does not block other changes', () => {
  const before = teacherProfileForm({ ...meera, phone: '98450' }, choices)
  expect(before.homeroomId).toBe('9a')
  const errors = (phone: string) => Object.values(profileErrors({ ...before, phone }, before)).filter(Boolean)
  expect(errors('98450')).toEqual([])
  expect(errors('984501')).toEqual(['Phone must contain exactly 10 digits.'])
})
