/*
 * Keeps enrollments and the copies of class, section and roll number that students carry. Single
 * saves, seat for new arrivals and promote for batches all pass through settleEnrollment, which
 * checks the section, allows one active enrollment per student and year, and sets the withdrawal
 * date. Graduating also changes the student's status and may open a retention review. The routes
 * and seat write enrollments first and then call followEnrollments, which reads the stored rows,
 * so calling it earlier would copy outdated places.
 */
import type { SectionDto } from '../../src/data/classes/classes.ts'
import type { StudentDto } from '../../src/data/people/students.ts'
import type { Api, Call } from '../kit/api.ts'
import { day, fixed, idOf, list, nullable, object, oneOf, optional, orElse, text } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { conflict, invalid } from '../kit/refusal.ts'
import { resource } from '../kit/resource.ts'
import { today } from '../kit/time.ts'
import type { World } from '../world.ts'
import type { Enrollment } from './rows.ts'
import { checkSection, sectionRank } from './sections.ts'

const STATUSES = ['active', 'completed', 'transferred', 'dropped_out', 'graduated'] as const

/**
 * The place of a student who has enrollments but no active one in the active year. Writing it
 * clears the labels left from an earlier class.
 */
const NOWHERE = { classLabel: null, sectionLabel: null, rollNo: null }

/** Sort key that puts roll number 10 after 9. */
export const rollRank = ({ rollNo }: Enrollment) => [Number(rollNo) || 0, rollNo]

/**
 * Updates each student's class, section and roll number from the active enrollment in the active year. Students who
 * were never enrolled keep their own values.
 */
export function followEnrollments(world: World, instituteId: string) {
  // Without an active year, year is undefined and no enrollment matches its id, so every student
  // with an enrollment ends up with NOWHERE.
  const [year] = world.academicYears.where({ instituteId, status: 'active' })
  const places = new Map<string, Pick<StudentDto, 'classLabel' | 'sectionLabel' | 'rollNo'>>()
  for (const { studentId, academicYearId, status, classId, sectionId, rollNo } of world.enrollments.where({
    instituteId,
  })) {
    // The order of the rows does not matter: an active place overwrites NOWHERE, while NOWHERE is
    // only set for a student who has no place yet. A student with a completed row from last year
    // and an active one now gets the current class either way.
    if (academicYearId === year?.id && status === 'active') {
      const [schoolClass, section] = [world.classes.get(classId)!, world.sections.get(sectionId)!]
      places.set(studentId, { classLabel: schoolClass.name, sectionLabel: section.name, rollNo })
    } else if (!places.has(studentId)) places.set(studentId, NOWHERE)
  }
  for (const [studentId, place] of places) {
    const student = world.students.get(studentId)
    // Compares before writing, so students whose place is the same are not changed. It is also
    // falsy for a missing student, which skips that id.
    const moved =
      student && (['classLabel', 'sectionLabel', 'rollNo'] as const).some((name) => student[name] !== place[name])
    if (moved) world.students.change(studentId, place)
  }
}

/** Enrolls a new student in a section, with the next free roll number unless one is given. */
export function seat(world: World, studentId: string, section: SectionDto, chosenNumber?: string | null) {
  const { id: sectionId, instituteId, academicYearId, classId } = section
  // Counts enrollments of every status, so the highest number stays used after its student leaves.
  // Roll numbers "3", "7" and "A1" count as 3, 7 and 0, which makes the next one "8"; an empty
  // section starts at "1" because of the 0 passed to Math.max.
  const taken = world.enrollments.where({ sectionId }).map(({ rollNo }) => Number(rollNo) || 0)
  const enrollment: Enrollment = {
    id: newId(),
    instituteId,
    academicYearId,
    studentId,
    classId,
    sectionId,
    rollNo: chosenNumber || String(Math.max(0, ...taken) + 1),
    status: 'active',
    enrolledOn: today(),
    withdrawnOn: null,
  }
  // The enrollment is settled before it is saved, so one that breaks a rule throws and is never
  // stored.
  world.enrollments.save(settleEnrollment(enrollment, null, world))
  followEnrollments(world, instituteId)
}

const enrollmentAnswers = (enrollments: Enrollment[], world: World) =>
  enrollments.map((enrollment) => ({
    ...enrollment,
    studentName: world.students.get(enrollment.studentId)?.displayName ?? '',
  }))

/**
 * Checks an enrollment and returns it with a fitting withdrawal date. It only reads from the
 * world, which lets promote run it for a whole batch before writing anything. Pass null as
 * previous for a new enrollment.
 */
function settleEnrollment(next: Enrollment, previous: Enrollment | null, world: World): Enrollment {
  checkSection(world, next)
  const { academicYearId, studentId } = next
  // The search can return the stored version of this same enrollment, so the test below compares
  // ids. Otherwise no active enrollment could be edited.
  const others = world.enrollments.where({ academicYearId, studentId, status: 'active' })
  if (next.status === 'active' && others.some(({ id }) => id !== next.id))
    throw conflict('Student is already enrolled in this academic year')
  // An active enrollment has no withdrawal date, so reactivating a dropped one clears the old
  // date.
  if (next.status === 'active') return { ...next, withdrawnOn: null }
  // Today is filled in only when the status moves away from active and no date was sent. A change
  // from active to dropped_out with a date keeps that date, and later edits of an inactive row
  // leave it alone.
  const leaves = previous?.status === 'active' && next.withdrawnOn === null
  return leaves ? { ...next, withdrawnOn: today() } : next
}

/** Marks the student as graduated and adds a review of whether the records must still be kept. */
function graduate(world: World, enrollment: Enrollment): Enrollment {
  const { id, instituteId, studentId, status } = enrollment
  // Graduating twice returns the row as it is, so the first withdrawal date survives a repeated
  // request.
  if (status === 'graduated') return enrollment
  world.students.change(studentId, { status: 'graduated' })
  // A student gets one review at most through this path. An existing review keeps its dates,
  // decision and legal hold.
  if (world.retentionReviews.where({ studentId }).length === 0)
    world.retentionReviews.save({
      id: newId(),
      instituteId,
      studentId,
      graduatedOn: today(),
      nextReviewOn: null,
      decision: null,
      legalHold: false,
    })
  return world.enrollments.change(id, { status: 'graduated', withdrawnOn: today() })
}

const promotionItem = object({
  enrollmentId: idOf('enrollments'),
  action: oneOf('promote', 'repeat', 'hold', 'transfer', 'dropout', 'graduate'),
  targetClassId: optional(idOf('classes')),
  targetSectionId: optional(idOf('sections')),
  rollNo: optional(text()),
})

/** Applies a batch of promotions. Checks all of them first, so that an error leaves every student unchanged. */
function promote(call: Call) {
  const { world } = call
  const instituteId = call.bodyInstitute()
  const year = idOf('academicYears')
  const shape = { sourceAcademicYearId: year, targetAcademicYearId: year, items: list(promotionItem) }
  const { sourceAcademicYearId, targetAcademicYearId: academicYearId, items } = call.body(shape, instituteId)
  // The first pass compares every item with records that have not changed yet, so it could not
  // notice that an earlier item already moves the same enrollment.
  if (new Set(items.map(({ enrollmentId }) => enrollmentId)).size < items.length)
    throw invalid('An enrollment is named twice.')
  // First pass: reads and checks only. Everything that can be refused is refused here, and the new
  // enrollments are built but not saved.
  const steps = items.map((item) => {
    const enrollment = world.enrollments.get(item.enrollmentId)!
    if (enrollment.academicYearId !== sourceAcademicYearId)
      throw invalid('An enrollment belongs to another academic year.')
    // The other four actions end or keep the current enrollment and need no target, so they carry
    // no next enrollment.
    if (item.action !== 'promote' && item.action !== 'repeat') return { item, enrollment, next: null }
    if (academicYearId === sourceAcademicYearId) throw invalid('Students can only move into another academic year.')
    const { studentId, rollNo } = enrollment
    const [done] = world.enrollments.where({ academicYearId, studentId, status: 'active' })
    // A retried request: this student has already been promoted.
    if (done?.sectionId === item.targetSectionId && enrollment.status === 'completed')
      return { item, enrollment, next: done }
    // The new enrollment starts on the target year's first day and not today, since promotions may
    // be entered ahead of time. The old roll number is kept unless the item names another.
    const next: Enrollment = {
      id: newId(),
      instituteId,
      academicYearId,
      studentId,
      classId: item.targetClassId ?? '',
      sectionId: item.targetSectionId ?? '',
      rollNo: item.rollNo ?? rollNo,
      status: 'active',
      enrolledOn: world.academicYears.get(academicYearId)!.startsOn,
      withdrawnOn: null,
    }
    return { item, enrollment, next: settleEnrollment(next, null, world) }
  })

  // Second pass: writes. The answer keeps the order of the items and shows each source enrollment,
  // not the new one.
  const changed = steps.map(({ item, enrollment, next }) => {
    // Ends the source enrollment. If it already has the wanted status it stays untouched, and a
    // withdrawal date that is already set is kept, so a retried promotion does not move the date
    // to today.
    const leave = (status: Enrollment['status']) =>
      enrollment.status === status
        ? enrollment
        : world.enrollments.change(enrollment.id, { status, withdrawnOn: enrollment.withdrawnOn ?? today() })
    // For a retried item this is the enrollment found in the target year, saved again under its
    // own id, so no second one appears.
    if (next) world.enrollments.save(next)
    switch (item.action) {
      case 'promote':
      case 'repeat':
        return leave('completed')
      case 'transfer':
        return leave('transferred')
      case 'dropout':
        return leave('dropped_out')
      case 'graduate':
        return graduate(world, enrollment)
      case 'hold':
        return enrollment
    }
  })
  // Runs once after all writes, because it goes through every enrollment of the institute.
  followEnrollments(world, instituteId)
  return { items: enrollmentAnswers(changed, world) }
}

export function enrollments(api: Api) {
  api.post('/enrollments/promote', promote)

  api.post('/enrollments/graduate', (call) => {
    const instituteId = call.bodyInstitute()
    const shape = { academicYearId: idOf('academicYears'), enrollmentIds: list(idOf('enrollments')) }
    const { academicYearId, enrollmentIds } = call.body(shape, instituteId)
    const chosen = enrollmentIds.map((id) => call.world.enrollments.get(id)!)
    // Every enrollment is compared with the year before the first one graduates, so a wrong id in
    // the list leaves all of them unchanged.
    if (chosen.some((enrollment) => enrollment.academicYearId !== academicYearId))
      throw invalid('An enrollment belongs to another academic year.')
    const graduated = chosen.map((enrollment) => graduate(call.world, enrollment))
    followEnrollments(call.world, instituteId)
    return enrollmentAnswers(graduated, call.world)
  })

  resource(api, {
    path: '/enrollments',
    records: 'enrollments',
    body: {
      academicYearId: fixed(idOf('academicYears')),
      studentId: fixed(idOf('students')),
      classId: idOf('classes'),
      sectionId: idOf('sections'),
      rollNo: text({ max: 50 }),
      status: orElse(oneOf(...STATUSES), 'active'),
      enrolledOn: fixed(day),
      withdrawnOn: orElse(nullable(day), null),
    },
    filters: ['academicYearId', 'classId', 'sectionId', 'studentId', 'status'],
    // Sorts by class, then section, then roll number, so "9" comes before "10" within a section.
    order: (enrollment, world) => [...sectionRank(world, enrollment), ...rollRank(enrollment)],
    settle: (next, previous, { world }) => settleEnrollment(next, previous, world),
    saved: ({ instituteId }, _, { world }) => followEnrollments(world, instituteId),
    answer: enrollmentAnswers,
  })
}
