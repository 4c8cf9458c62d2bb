/*
 * Staffs the sections of a school and then fills their week with lessons. The first step splits
 * the teachers among the subjects, stores one assignment for each subject of a section, and names
 * a class teacher. The second step reads those assignments back from the world, so it finds
 * nothing to place unless the first has run. It goes day by day and period by period, and a set of
 * occupied teacher hours shared by all sections prevents clashes.
 */
import type { TimetableAssignmentDto } from '../../src/data/academics/teacherAssignments.ts'
import type { SectionDto } from '../../src/data/classes/classes.ts'
import type { TeacherDto } from '../../src/data/people/teachers.ts'
import { today, weekday } from '../kit/time.ts'
import type { World } from '../world.ts'
import { type SubjectPlan, yearOf } from './academics.ts'
import type { Place } from './place.ts'
import { Random } from './random.ts'

/** Seven periods of 45 minutes: a short break after the second, the midday break after the fourth. */
const PERIODS = [
  ['08:30', '09:15'],
  ['09:15', '10:00'],
  ['10:15', '11:00'],
  ['11:00', '11:45'],
  ['12:30', '13:15'],
  ['13:15', '14:00'],
  ['14:00', '14:45'],
] as const

/**
 * The number of days that periodsPerWeek of a subject is spread over.
 */
const SCHOOL_DAYS = 6

/** Gives every section with students a teacher for each of its subjects, and a class teacher. */
export function addAssignments(world: World, place: Place, plans: SubjectPlan[], sections: SectionDto[]) {
  // Counts, for each subject, the sections served so far, so that its teachers take turns.
  const turn = new Map<string, number>()
  const leaders = new Set<string>()
  const year = yearOf(world, place, 'active')
  const taught = new Map<string, { codes: Set<string>; teacher: TeacherDto }>()
  const staffOf = new Map<string, TeacherDto[]>()
  const teachers = world.teachers.where({ instituteId: place.instituteId })
  let next = 0
  // The start is read before next moves on, so the subjects get neighbouring groups that do not
  // overlap. Plans for 3 and 2 teachers take positions 0 to 2 and 3 to 4. When the teachers run
  // out, the group is short or empty.
  for (const plan of plans) staffOf.set(plan.code, teachers.slice(next, (next += plan.teachers)))

  for (const section of sections) {
    const schoolClass = world.classes.get(section.classId)!
    const label = `${schoolClass.code}-${section.code}`
    const here: TeacherDto[] = []
    for (const plan of plans) {
      const staff = staffOf.get(plan.code)!
      const isTaught = plan.classes.includes(schoolClass.code) && (!plan.section || plan.section === section.code)
      // A subject without staff is left out before its turn is counted, which also avoids a
      // remainder by zero below.
      if (!isTaught || staff.length === 0) continue
      const index = turn.get(plan.code) ?? 0
      turn.set(plan.code, index + 1)
      // With three teachers, the sections get teachers 0, 1, 2 and then 0 again.
      const teacher = staff[index % staff.length]!
      here.push(teacher)
      const entry = taught.get(teacher.id) ?? { codes: new Set(), teacher }
      entry.codes.add(label)
      taught.set(teacher.id, entry)
      world.timetableAssignments.add({
        id: place.id(`assignment/${label}/${plan.code}`),
        instituteId: place.instituteId,
        academicYearId: year.id,
        classId: schoolClass.id,
        sectionId: section.id,
        subjectId: place.id(`subject/${plan.code}`),
        teacherId: teacher.id,
        status: 'active',
      })
    }
    // Those who teach the section come first, then anybody in the school. Nobody leads two
    // sections, so the result is null once all teachers have one.
    const leader = [...here, ...teachers].find(({ id }) => !leaders.has(id))
    if (leader) leaders.add(leader.id)
    world.sections.add({ ...section, classTeacherId: leader?.id ?? null })
  }
  // Written after the loop, because the labels of a teacher are complete only when all sections
  // are done.
  for (const { codes, teacher } of taught.values())
    world.teachers.add({ ...teacher, assignedSectionLabels: [...codes] })
}

/** Fills the week of each section. No teacher has two lessons at once, and no subject fills a whole day. */
export function addTimetable(world: World, place: Place, sections: SectionDto[]) {
  // The seed depends on the place alone, so repeated runs draw the same numbers.
  const random = new Random(`${place.key}/timetable`)
  const busy = new Set<string>()
  // Today counts as a school day, even on a Sunday.
  const days = [1, 2, 3, 4, 5, 6, ...(weekday(today()) === 7 ? [7] : [])]

  for (const section of sections) {
    const open = world.timetableAssignments.where({ sectionId: section.id }).map((assignment) => {
      const perWeek = world.subjects.get(assignment.subjectId)!.periodsPerWeek
      // On a Sunday the week has seven days, so 5 periods become 35 / 6, rounded up to 6. On other
      // days the number stays as it is.
      return { assignment, left: Math.ceil((perWeek * days.length) / SCHOOL_DAYS), today: 0 }
    })
    const total = open.reduce((sum, { left }) => sum + left, 0)
    for (const [dayIndex, day] of days.entries()) {
      for (const entry of open) entry.today = 0
      // The difference of two rounded running totals spreads the lessons evenly without losing
      // any. For 40 lessons in six days this gives 6, 7, 7, 6, 7 and 7.
      const length = Math.floor(((dayIndex + 1) * total) / days.length) - Math.floor((dayIndex * total) / days.length)
      for (let period = 1; period <= Math.min(length, PERIODS.length); period++) {
        const free = open.filter(
          ({ assignment, left, today: held }) =>
            left > 0 && held < 2 && !busy.has(`${assignment.teacherId}/${day}/${period}`),
        )
        // The period stays empty when no teacher can come. The day is not made longer for it.
        if (free.length === 0) continue
        // Prefers subjects with many lessons left, but a lesson already held today costs four
        // points. Before the random part, 5 left and one held gives 1, which loses to 2 left and
        // none held.
        const weight = ({ left, today: held }: (typeof open)[number]) => left - 4 * held + random.next()
        // Each rank is drawn once before sorting, so that the comparisons agree with each other.
        const chosen = free.map((entry) => ({ entry, rank: weight(entry) })).sort((a, b) => b.rank - a.rank)[0]!.entry
        chosen.left -= 1
        chosen.today += 1
        busy.add(`${chosen.assignment.teacherId}/${day}/${period}`)
        addSlot(world, place, chosen.assignment, day, period)
      }
    }
  }
}

function addSlot(world: World, place: Place, assignment: TimetableAssignmentDto, day: number, period: number) {
  // Periods count from 1, the list from 0. The caller stops at the length of the list, so there is
  // always an entry.
  const [startsAt, endsAt] = PERIODS[period - 1]!
  const { instituteId, academicYearId, classId, sectionId } = assignment
  world.timetableSlots.add({
    id: place.id(`slot/${sectionId}/${day}/${period}`),
    instituteId,
    academicYearId,
    classId,
    sectionId,
    teacherAssignmentId: assignment.id,
    dayOfWeek: day,
    periodIndex: period,
    startsAt,
    endsAt,
    room: null,
    status: 'active',
  })
}
