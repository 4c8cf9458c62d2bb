import { given } from '../../core/api/changes.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { lastTenDigits, phoneNumberIn } from '../../core/format/phone.ts'
import type { TeacherListItem } from '../../data/people/teachers.ts'
import {
  portalAccessLabelToLevel,
  teacherRoleToTeachingScope,
  teacherStatusToApi,
} from '../../data/people/teacherWords.ts'
import type { FieldErrors } from '../../shell/form/useFormValues.ts'
import { emailError } from '../emailError.ts'
import type { TeacherChanges } from '../teacherWrites.ts'
import { teachesSubjects } from './onboardingForm.ts'
import { homeroomOf } from './teacherSections.ts'
import type { TeacherChoices } from './useTeacherChoices.ts'

export interface TeacherProfileForm
  extends Pick<TeacherListItem, 'name' | 'role' | 'email' | 'phone' | 'status' | 'portalAccess' | 'qualification'> {
  dateOfBirth: string
  /** As typed: "Mathematics, Algebra". */
  subjects: string
  /** The labels of the sections, as stored in teacher records: "CLASS-10-A". */
  sections: string[]
  /** The section that the teacher leads as class teacher; "" for none. */
  homeroomId: Uuid
}

export function teacherProfileForm(
  teacher: TeacherListItem,
  { sections }: Pick<TeacherChoices, 'sections'>,
): TeacherProfileForm {
  const { name, role, email, phone, status, portalAccess, qualification, dateOfBirth = '' } = teacher
  return {
    name,
    role,
    email,
    phone: lastTenDigits(phone),
    status,
    portalAccess,
    qualification,
    dateOfBirth,
    subjects: teacher.subjects.join(', '),
    sections: teacher.assignedSections,
    homeroomId: homeroomOf(teacher.id, sections)?.sectionId ?? '',
  }
}

/** `before` is the unedited form: a stored phone number that is too short does not block other changes. */
export const profileErrors = (
  { name, email, phone }: TeacherProfileForm,
  before: TeacherProfileForm,
): FieldErrors<TeacherProfileForm> => ({
  name: !name.trim() && 'Full name is required.',
  email: emailError(email),
  phone: phone !== before.phone && phone !== '' && !phoneNumberIn(phone) && 'Phone must contain exactly 10 digits.',
})

const listOf = (text: string) => text.split(',').flatMap((name) => name.trim() || [])

/** Converts the changed fields of the form to what the API expects. */
export function teacherChanges(
  { name, role, status, portalAccess, subjects, sections, homeroomId, ...plain }: Partial<TeacherProfileForm>,
  teacherId: Uuid,
  { laterSections }: Pick<TeacherChoices, 'laterSections'>,
): TeacherChanges {
  const later = laterSections.filter(({ classTeacherId }) => classTeacherId === teacherId).map(({ id }) => id)
  return {
    ...plain,
    displayName: name,
    teachingScope: given(role, teacherRoleToTeachingScope),
    status: given(status, teacherStatusToApi),
    portalAccessLevel: given(portalAccess, portalAccessLabelToLevel),
    subjects: role && !teachesSubjects(role) ? [] : given(subjects, listOf),
    assignedSectionLabels: sections,
    // The service replaces the whole list, so next year's homeroom has to be included.
    classTeacherSectionIds: given(homeroomId, (id) => [id, ...later].filter(Boolean)),
  }
}
