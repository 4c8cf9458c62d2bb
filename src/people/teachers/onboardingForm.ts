import type { Uuid } from '../../core/api/wireTypes.ts'
import { lastTenDigits } from '../../core/format/phone.ts'
import {
  type PortalAccess,
  portalAccessLabelToLevel,
  type TeacherRole,
  teacherRoleToTeachingScope,
} from '../../data/teacherWords.ts'
import type { CreateTeacherInput } from '../teacherWrites.ts'
import type { TeacherChoices } from './useTeacherChoices.ts'

export interface OnboardingForm {
  name: string
  surname: string
  role: TeacherRole
  email: string
  phone: string
  /** "YYYY-MM-DD" or empty. */
  dateOfBirth: string
  subjectIds: Uuid[]
  /** Where the subjects are taught, in the order of choice. */
  sectionIds: Uuid[]
  /** Empty for none. */
  homeroomId: Uuid
  portalAccess: PortalAccess
}

export const BLANK_ONBOARDING_FORM: OnboardingForm = {
  name: '',
  surname: '',
  role: 'subject-teacher',
  email: '',
  phone: '',
  dateOfBirth: '',
  subjectIds: [],
  sectionIds: [],
  homeroomId: '',
  portalAccess: 'Faculty + Grading',
}

export const teachesSubjects = (role: TeacherRole) => role !== 'activity-coordinator'

/** Who the teacher is. Without it the form cannot be sent. */
export const isNamed = ({ name, surname, phone }: OnboardingForm) =>
  name.trim() !== '' && surname.trim() !== '' && lastTenDigits(phone).length === 10

type Choices = Pick<TeacherChoices, 'subjects' | 'sections'>

/** The form outlives a change of the institute. What was ticked in the other one no longer counts. */
function chosen(form: OnboardingForm, { subjects, sections }: Choices) {
  const offered = new Set(sections.map(({ sectionId }) => sectionId))
  return {
    subjects: teachesSubjects(form.role) ? subjects.filter(({ id }) => form.subjectIds.includes(id)) : [],
    sectionIds: form.sectionIds.filter((id) => offered.has(id)),
    homeroomId: offered.has(form.homeroomId) ? form.homeroomId : null,
  }
}

/** Why the teacher cannot be created yet. */
export function onboardingRefusal(form: OnboardingForm, choices: Choices): string | null {
  const { subjects, sectionIds, homeroomId } = chosen(form, choices)
  if (sectionIds.length === 0 && !homeroomId) {
    return choices.sections.length === 0
      ? 'Create classes and sections first, then onboard the teacher'
      : 'Assign subject classes and/or pick one homeroom class'
  }
  if (!teachesSubjects(form.role)) return null
  if (subjects.length === 0 && !homeroomId) {
    return choices.subjects.length === 0
      ? 'Create subjects in the catalog, or pick one homeroom class'
      : 'Select subjects this teacher teaches, or pick one homeroom class'
  }
  if (subjects.length > 0 && sectionIds.length === 0) {
    return 'Select subject classes / sections for the subjects they teach'
  }
  return null
}

export function newTeacher(form: OnboardingForm, choices: Choices, instituteId: Uuid): CreateTeacherInput {
  const { subjects, sectionIds, homeroomId } = chosen(form, choices)
  const ownSections = choices.sections.filter(
    ({ sectionId }) => sectionIds.includes(sectionId) || sectionId === homeroomId,
  )
  return {
    instituteId,
    displayName: `${form.name.trim()} ${form.surname.trim()}`,
    department: subjects[0]?.name ?? (teachesSubjects(form.role) ? 'General' : 'Activities'),
    teachingScope: teacherRoleToTeachingScope(form.role),
    portalAccessLevel: portalAccessLabelToLevel(form.portalAccess),
    status: 'active',
    phone: form.phone,
    email: form.email,
    dateOfBirth: form.dateOfBirth,
    subjects: subjects.map(({ name }) => name),
    assignedSectionLabels: ownSections.map(({ value }) => value),
    assignments: sectionIds.flatMap((sectionId) => subjects.map(({ id }) => ({ sectionId, subjectId: id }))),
    classTeacherSectionIds: homeroomId ? [homeroomId] : [],
  }
}
