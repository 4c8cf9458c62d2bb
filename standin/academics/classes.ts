/*
 * Registers classes and sections as two resources, each record tied to an academic year that
 * cannot change later. Students carry copies of the class and section names, so the saved hook of
 * both resources calls followEnrollments to bring those copies up to date after a rename. A
 * section must also agree with its class on the year, and removing one affects the timetable.
 */
import type { Api } from '../kit/api.ts'
import { fixed, idOf, nullable, oneOf, orElse, text, whole } from '../kit/body.ts'
import { conflict, invalid } from '../kit/refusal.ts'
import { resource } from '../kit/resource.ts'
import { now } from '../kit/time.ts'
import { followEnrollments } from './enrollments.ts'

const status = orElse(oneOf('active', 'inactive'), 'active')

export function classes(api: Api) {
  resource(api, {
    path: '/classes',
    records: 'classes',
    body: {
      academicYearId: fixed(idOf('academicYears')),
      name: text({ max: 100 }),
      code: text({ max: 50 }),
      sortOrder: whole(),
      status,
    },
    fresh: () => ({ createdAt: now(), updatedAt: now() }),
    filters: ['academicYearId', 'status'],
    // The name only decides between classes that share a sortOrder.
    order: ({ sortOrder, name }) => [sortOrder, name],
    unique: [{ fields: ['academicYearId', 'code'], message: 'A class with this code already exists in this year.' }],
    saved: ({ instituteId }, _, { world }) => followEnrollments(world, instituteId),
  })

  resource(api, {
    path: '/sections',
    records: 'sections',
    body: {
      academicYearId: fixed(idOf('academicYears')),
      classId: fixed(idOf('classes')),
      name: text({ max: 100 }),
      code: text({ max: 50 }),
      capacity: whole(),
      room: orElse(nullable(text({ min: 0, max: 100 })), null),
      sortOrder: whole(),
      status,
      classTeacherId: nullable(idOf('teachers')),
    },
    fresh: () => ({ createdAt: now(), updatedAt: now() }),
    filters: ['academicYearId', 'classId', 'status'],
    order: ({ sortOrder, name }) => [sortOrder, name],
    unique: [{ fields: ['classId', 'code'], message: 'A section with this code already exists in this class.' }],
    // Year and class arrive as separate ids that can each exist and still not match, so the pair
    // is compared here. An unknown class fails too, because undefined never equals the year's id.
    settle: (next, _, { world }) => {
      if (world.classes.get(next.classId)?.academicYearId !== next.academicYearId)
        throw invalid('The class belongs to another academic year.')
      return next
    },
    saved: ({ instituteId }, _, { world }) => followEnrollments(world, instituteId),
    // The check for active enrollments comes first, so a refused removal leaves the slots and
    // assignments as they were. After it, slots are deleted, while assignments stay on record as
    // inactive.
    remove: ({ id: sectionId }, { world }) => {
      if (world.enrollments.where({ sectionId, status: 'active' }).length > 0)
        throw conflict('This section still has active enrollments')
      for (const { id } of world.timetableSlots.where({ sectionId })) world.timetableSlots.delete(id)
      for (const { id } of world.timetableAssignments.where({ sectionId }))
        world.timetableAssignments.change(id, { status: 'inactive' })
    },
  })
}
