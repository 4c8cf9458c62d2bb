import type { SubjectDto } from '../../src/data/academics/subjects.ts'
import type { Api } from '../kit/api.ts'
import { fixed, idOf, list, oneOf, optional, text, whole } from '../kit/body.ts'
import { resource } from '../kit/resource.ts'
import type { World } from '../world.ts'

/** Replaces the old name of a subject in the records of its teachers, because they store subjects by name. */
function renameAtTeachers(world: World, { instituteId, name }: SubjectDto, oldName: string) {
  if (name === oldName || world.subjects.where({ instituteId, name: oldName }).length > 0) return
  for (const teacher of world.teachers.where({ instituteId }))
    if (teacher.subjects.includes(oldName))
      world.teachers.change(teacher.id, {
        subjects: teacher.subjects.map((known) => (known === oldName ? name : known)),
      })
}

export function subjects(api: Api) {
  resource(api, {
    path: '/subjects',
    records: 'subjects',
    body: {
      name: text({ max: 200 }),
      code: text({ max: 50 }),
      category: text({ max: 100 }),
      periodsPerWeek: whole(),
      // Accept any text and not only class codes, because an institute without classes sends a label such as "Grade 9".
      applicableClassCodes: list(text()),
      status: oneOf('active', 'draft'),
    },
    besides: { teacherIds: fixed(optional(list(idOf('teachers')))) },
    fresh: () => ({ updatedAt: '' }),
    order: ({ name, code }) => [name, code],
    unique: [{ fields: ['code'], message: 'A subject with this code already exists.' }],
    saved: (subject, previous, { world }, { teacherIds = [] }) => {
      if (previous) renameAtTeachers(world, subject, previous.name)
      for (const id of teacherIds) {
        const known = world.teachers.get(id)!.subjects
        if (!known.includes(subject.name)) world.teachers.change(id, { subjects: [...known, subject.name] })
      }
    },
    remove: ({ id: subjectId }, { world }) => {
      for (const { id } of world.timetableAssignments.where({ subjectId }))
        world.timetableAssignments.change(id, { status: 'inactive' })
    },
  })
}
