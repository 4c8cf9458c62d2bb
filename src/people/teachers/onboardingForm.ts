import type { Uuid } from '../../core/api/wireTypes.ts'
import { phoneNumberIn } from '../../core/format/phone.ts'
import {
  type PortalAccess,
  portalAccessLabelToLevel,
  type TeacherRole,
  teacherRoleToTeachingScope,
} from '../../data/people/teacherWords.ts'
import type { FieldErrors } from '../../shell/form/useFormValues.ts'
import { emailError } from '../emailError.ts'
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
  /** The section that the teacher leads as class teacher; "" for none. */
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

type Choices = Pick<TeacherChoices, 'subjects' | 'sections'>

/** The error of each field. A teacher needs subjects with sections, a homeroom, or both. */
export function onboardingErrors(form: OnboardingForm, choices: Choices): FieldErrors<OnboardingForm> {
  return {
    name: !form.name.trim() && 'Name is required.',
    surname: !form.surname.trim() && 'Surname is required.',
    phone: !phoneNumberIn(form.phone) && 'Enter a valid 10-digit mobile number',
    email: emailError(form.email),
    ...teachingErrors(form, choices),
  }
}

/** The chosen sections that are still offered. Those of a closed year are not, but a restored form may name them. */
function offeredSections({ sectionIds, homeroomId }: OnboardingForm, { sections }: Choices) {
  const offered = new Set(sections.map(({ sectionId }) => sectionId))
  return {
    sectionIds: sectionIds.filter((id) => offered.has(id)),
    homeroomId: offered.has(homeroomId) ? homeroomId : '',
  }
}

function teachingErrors(form: OnboardingForm, choices: Choices): FieldErrors<OnboardingForm> {
  const { role, subjectIds } = form
  const { sectionIds, homeroomId } = offeredSections(form, choices)
  if (sectionIds.length === 0 && !homeroomId) {
    const isPossible = choices.sections.length > 0
    return {
      sectionIds: isPossible
        ? 'Assign subject classes and/or pick one homeroom class'
        : 'Create classes and sections first, then onboard the teacher',
    }
  }
  if (!teachesSubjects(role)) return {}
  if (subjectIds.length === 0 && !homeroomId) {
    return {
      subjectIds:
        choices.subjects.length > 0
          ? 'Select subjects this teacher teaches, or pick one homeroom class'
          : 'Create subjects in the catalog, or pick one homeroom class',
    }
  }
  if (subjectIds.length > 0 && sectionIds.length === 0) {
    return { sectionIds: 'Select subject classes / sections for the subjects they teach' }
  }
  return {}
}

export function newTeacher(form: OnboardingForm, choices: Choices, instituteId: Uuid): CreateTeacherInput {
  const { sectionIds, homeroomId } = offeredSections(form, choices)
  const subjects = teachesSubjects(form.role) ? choices.subjects.filter(({ id }) => form.subjectIds.includes(id)) : []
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
