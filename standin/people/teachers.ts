/*
 * Keeps teachers and their role as class teacher. That role is stored in the sections, not in the
 * teacher, so saving or deleting a teacher also changes sections. Timetable assignments can be
 * sent along only when a teacher is created.
 */
import type { TeacherDto } from '../../src/data/people/teachers.ts'
import type { Api } from '../kit/api.ts'
import {
  clearable,
  day,
  email,
  fixed,
  id,
  idOf,
  list,
  nullable,
  object,
  oneOf,
  optional,
  orElse,
  phone,
  text,
} from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { resource } from '../kit/resource.ts'
import type { World } from '../world.ts'

/**
 * Unlike the notes of a student, these may be left out of the request and then become null.
 */
const note = orElse(nullable(text({ min: 0 })), null)
const names = orElse(clearable(list(text())), [])

/** Makes the teacher class teacher of exactly these sections. Sections of past years are not changed. */
function leadSections(world: World, { id: teacherId, instituteId }: TeacherDto, sectionIds: string[]) {
  for (const section of world.sections.where({ instituteId })) {
    const status = world.academicYears.get(section.academicYearId)?.status
    // Skipped even if the section is in the list, so finished years keep their class teacher.
    if (status === 'completed' || status === 'archived') continue
    const leads = sectionIds.includes(section.id)
    // Changes a section only if its state differs from the wish. If the teacher leads A and the
    // list holds only B, A is set to null and B gets this teacher, replacing anyone who led it. A
    // section that somebody else leads and that is not in the list stays as it is.
    if (leads !== (section.classTeacherId === teacherId))
      world.sections.change(section.id, { classTeacherId: leads ? teacherId : null })
  }
}

export function teachers(api: Api) {
  api.post('/teachers/:id/reset-credentials', (call) => {
    const teacher = call.record(call.world.teachers)
    // A teacher without an account has no PIN to clear, but still gets an answer about the
    // delivery.
    if (teacher.userProfileId) call.world.accounts.change(teacher.userProfileId, { pin: null })
    return teacher.email ? { delivery: 'email', email: teacher.email } : { delivery: 'pin' }
  })

  resource(api, {
    path: '/teachers',
    records: 'teachers',
    body: {
      displayName: text({ max: 200 }),
      department: text({ min: 0, max: 100 }),
      teachingScope: oneOf('subject_teacher', 'activity_coordinator', 'dual_role'),
      portalAccessLevel: oneOf('faculty_grading', 'faculty_only', 'read_only'),
      phone: nullable(phone),
      status: orElse(oneOf('active', 'on_leave', 'pending'), 'active'),
      email: orElse(nullable(email), null),
      qualification: note,
      dateOfBirth: orElse(nullable(day), null),
      joinedOn: orElse(nullable(day), null),
      employeeId: note,
      legacyCode: note,
      subjects: names,
      assignedSectionLabels: names,
      userProfileId: fixed(orElse(nullable(id), null)),
    },
    besides: {
      classTeacherSectionIds: optional(list(idOf('sections'))),
      assignments: fixed(optional(list(object({ sectionId: idOf('sections'), subjectId: idOf('subjects') })))),
    },
    fresh: () => ({ photoAssetPath: null, updatedAt: '' }),
    filters: ['status', 'teachingScope'],
    order: ({ displayName }) => [displayName],
    search: (teacher) => [
      teacher.displayName,
      teacher.department,
      ...teacher.subjects,
      teacher.employeeId,
      teacher.phone,
      teacher.email,
    ],
    unique: [{ fields: ['phone'], message: 'A teacher with this phone number already exists.' }],
    saved: (teacher, previous, { world }, { classTeacherSectionIds, assignments = [] }) => {
      // A missing list leaves the sections alone, while an empty list takes the teacher out of all
      // sections of unfinished years.
      if (classTeacherSectionIds) leadSections(world, teacher, classTeacherSectionIds)
      if (previous) return
      const created = assignments.map(({ sectionId, subjectId }) => {
        // Year and class are taken from the section, so an assignment cannot contradict it. The
        // section exists because the body accepts only IDs of sections.
        const { academicYearId, classId } = world.sections.get(sectionId)!
        const place = { instituteId: teacher.instituteId, academicYearId, classId, sectionId }
        const assignment = { id: newId(), ...place, subjectId, teacherId: teacher.id, status: 'active' as const }
        return world.timetableAssignments.save(assignment).id
      })
      return { assignmentIds: created }
    },
    // Only remove the teacher from sections. Assignments, marks and other records keep the id of the deleted teacher.
    remove: ({ id: classTeacherId }, { world }) => {
      // Covers finished years too, unlike `leadSections`, so no section keeps the deleted teacher
      // as class teacher.
      for (const section of world.sections.where({ classTeacherId }))
        world.sections.change(section.id, { classTeacherId: null })
    },
  })
}
