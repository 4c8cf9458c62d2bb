/*
 * Manages who teaches which subject in a section and the weekly slots built on those assignments.
 * A slot refers to an assignment and not to a teacher, so the assignment must exist first and
 * belong to the same section. Inactive slots become active when their section is published, which
 * also notifies the people concerned. Saving, removing and publishing slots all run checkOpenYear
 * on the year.
 */
import type { TimetableSlotDto } from '../../src/data/academics/timetable.ts'
import { audienceOf, notify } from '../communication/notify.ts'
import type { Api } from '../kit/api.ts'
import { clock, idOf, nullable, oneOf, orElse, text, whole } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { conflict, invalid } from '../kit/refusal.ts'
import { resource } from '../kit/resource.ts'
import type { World } from '../world.ts'
import { checkSection, sectionRank } from './sections.ts'
import { checkOpenYear } from './years.ts'

/**
 * The list starts at index 0 but dayOfWeek at 1, so day 3 is DAYS[2], Wednesday.
 */
const DAYS = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday']

const status = orElse(oneOf('active', 'inactive'), 'active')
const placeFields = {
  academicYearId: idOf('academicYears'),
  classId: idOf('classes'),
  sectionId: idOf('sections'),
}

function settleSlot(next: TimetableSlotDto, world: World): TimetableSlotDto {
  checkOpenYear(world, next.academicYearId)
  checkSection(world, next)
  // An assignment that cannot be found fails as well, because undefined never equals the section's
  // id.
  if (world.timetableAssignments.get(next.teacherAssignmentId)?.sectionId !== next.sectionId)
    throw invalid('The teaching assignment belongs to another section.')
  // Equal times are refused too, so a period cannot have zero length.
  if (next.endsAt <= next.startsAt) throw invalid('The period must end after its start.')
  const { sectionId, dayOfWeek, periodIndex } = next
  // A slot with the same section, day and period blocks the save unless it is the one being
  // edited. Inactive slots count as well, so publishing cannot bring two slots into one place.
  if (world.timetableSlots.where({ sectionId, dayOfWeek, periodIndex }).some(({ id }) => id !== next.id))
    throw conflict(`${DAYS[dayOfWeek - 1]}, period ${periodIndex} is taken in this section`)
  return next
}

/** Notifies students, parents and teachers of the section's new timetable. */
function tellSection(world: World, sectionId: string) {
  const { instituteId, classId, name } = world.sections.get(sectionId)!
  const families = audienceOf(world, { instituteId, audienceScope: 'classes', classId, sectionId })
  // A teacher without a user profile yields an empty array, which flatMap drops, so no undefined
  // recipient gets through.
  const teachers = world.timetableAssignments
    .where({ sectionId, status: 'active' })
    .flatMap(({ teacherId }) => world.teachers.get(teacherId)?.userProfileId ?? [])
  const body = `The timetable of ${world.classes.get(classId)!.name} ${name} has been published.`
  const message = { title: 'New timetable', body, category: 'timetable', priority: 'normal' } as const
  // The Set removes repeats: a teacher with three subjects in the section, or one who is also a
  // parent there, is listed once.
  notify(world, { instituteId, ...message }, new Set([...families, ...teachers]))
}

export function timetable(api: Api) {
  api.get('/timetable/assignments', (call) =>
    call.records(call.world.timetableAssignments, 'academicYearId', 'sectionId', 'classId', 'status'),
  )

  api.post('/timetable/assignments', (call) => {
    const instituteId = call.bodyInstitute()
    const shape = { ...placeFields, subjectId: idOf('subjects'), teacherId: idOf('teachers'), status }
    const body = call.body(shape, instituteId)
    checkSection(call.world, body)
    const { sectionId, subjectId, teacherId } = body
    // Looks for the same section, subject and teacher in any status. An active match is a
    // conflict, while an inactive one is switched back on and keeps its id, so slots that refer to
    // it stay connected.
    const [known] = call.world.timetableAssignments.where({ sectionId, subjectId, teacherId })
    if (known?.status === 'active') throw conflict('This teacher already teaches this subject in this section.')
    if (known) return call.world.timetableAssignments.change(known.id, { status: 'active' })
    return call.world.timetableAssignments.save({ id: newId(), instituteId, ...body })
  })

  api.post('/timetable/publish-section', (call) => {
    const { world } = call
    const { sectionId } = call.body({ sectionId: idOf('sections') }, call.bodyInstitute())
    checkOpenYear(world, world.sections.get(sectionId)!.academicYearId)
    const drafts = world.timetableSlots.where({ sectionId, status: 'inactive' })
    for (const { id } of drafts) world.timetableSlots.change(id, { status: 'active' })
    // Publishing again with nothing left to activate sends no second notice and answers with a
    // count of 0.
    if (drafts.length > 0) tellSection(world, sectionId)
    return { activatedCount: drafts.length }
  })

  resource(api, {
    path: '/timetable',
    records: 'timetableSlots',
    body: {
      ...placeFields,
      teacherAssignmentId: idOf('timetableAssignments'),
      dayOfWeek: whole({ min: 1, max: 7 }),
      periodIndex: whole({ min: 1 }),
      startsAt: clock,
      endsAt: clock,
      room: orElse(nullable(text({ min: 0, max: 100 })), null),
      status,
    },
    filters: ['academicYearId', 'sectionId'],
    // A slot does not store its teacher, so the teacher_id filter looks it up through the
    // assignment. Without the parameter every slot passes.
    narrow: ({ world, query }) => {
      const teacherId = query('teacher_id')
      return ({ teacherAssignmentId }) =>
        !teacherId || world.timetableAssignments.get(teacherAssignmentId)?.teacherId === teacherId
    },
    order: (slot, world) => [...sectionRank(world, slot), slot.dayOfWeek, slot.periodIndex],
    settle: (next, previous, { world }) => {
      // settleSlot checks only the year the slot will have. The year it has now is checked here,
      // so a slot cannot be moved out of a year that checkOpenYear refuses.
      if (previous) checkOpenYear(world, previous.academicYearId)
      return settleSlot(next, world)
    },
    remove: ({ academicYearId }, { world }) => checkOpenYear(world, academicYearId),
  })
}
