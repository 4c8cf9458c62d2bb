import type { Uuid } from '../../core/api/wireTypes.ts'
import { lastTenDigits } from '../../core/format/phone.ts'
import type { TeacherListItem } from '../../data/teachers.ts'
import { portalAccessLabelToLevel, teacherRoleToTeachingScope, teacherStatusToApi } from '../../data/teacherWords.ts'
import type { TeacherChanges } from '../teacherWrites.ts'
import { teachesSubjects } from './onboardingForm.ts'
import { homeroomOf } from './teacherSections.ts'
import type { TeacherChoices } from './useTeacherChoices.ts'

export interface TeacherProfileForm
  extends Pick<TeacherListItem, 'name' | 'role' | 'email' | 'phone' | 'status' | 'portalAccess' | 'qualification'> {
  dateOfBirth: string
  /** As typed: "Mathematics, Algebra". */
  subjects: string
  /** "CLASS-10-A" … */
  sections: string[]
  /** Empty for none. Undefined until somebody chooses: the classes may arrive after the form has opened. */
  homeroomId?: Uuid
}

export function teacherProfileForm(teacher: TeacherListItem): TeacherProfileForm {
  const { name, role, email, phone, status, portalAccess, qualification, dateOfBirth = '' } = teacher
  const fields = { name, role, email, status, portalAccess, qualification, dateOfBirth }
  return {
    ...fields,
    phone: lastTenDigits(phone),
    subjects: teacher.subjects.join(', '),
    sections: teacher.assignedSections,
  }
}

type Choices = Pick<TeacherChoices, 'sections' | 'laterSections' | 'hasSections'>

export const shownHomeroomId = (form: TeacherProfileForm, teacherId: Uuid, { sections }: Pick<Choices, 'sections'>) =>
  form.homeroomId ?? homeroomOf(teacherId, sections)?.sectionId ?? ''

/** The service takes the list as the whole truth, so it also names next year's homeroom, and none is sent unknown. */
function homeroomIds(form: TeacherProfileForm, teacherId: Uuid, choices: Choices): Uuid[] | undefined {
  if (!choices.hasSections) return undefined
  const later = choices.laterSections.filter(({ classTeacherId }) => classTeacherId === teacherId)
  return [shownHomeroomId(form, teacherId, choices), ...later.map(({ id }) => id)].filter(Boolean)
}

const listOf = (text: string) => text.split(',').flatMap((name) => name.trim() || [])

/** `before`: the teacher as the form was filled. */
export function teacherChanges(form: TeacherProfileForm, before: TeacherListItem, choices: Choices): TeacherChanges {
  return {
    displayName: form.name,
    teachingScope: teacherRoleToTeachingScope(form.role),
    portalAccessLevel: portalAccessLabelToLevel(form.portalAccess),
    status: teacherStatusToApi(form.status),
    email: form.email,
    phone: form.phone,
    qualification: form.qualification,
    ...((form.dateOfBirth || before.dateOfBirth) && { dateOfBirth: form.dateOfBirth }),
    // A teacher without any class is made so in the classes, never by the last tick here.
    assignedSectionLabels: form.sections.length > 0 ? form.sections : before.assignedSections,
    classTeacherSectionIds: homeroomIds(form, before.id, choices),
    subjects: teachesSubjects(form.role) ? listOf(form.subjects) : [],
  }
}
