/*
 * Rates the teachers of an institute by how much of their work they have done. Five kinds of
 * records are first turned into duties of one common form, which are grouped by teacher and then
 * cut into periods. The same rating function serves the current period, the one before it and each
 * month of the trend. Everything is calculated anew for each request, and nothing is stored.
 */
import type { TeacherPerformanceDto } from '../../src/data/dashboards/teacherPerformance.ts'
import type { Api } from '../kit/api.ts'
import { groupedBy, sortedBy } from '../kit/lists.ts'
import { addDays, dayOf, today } from '../kit/time.ts'
import type { World } from '../world.ts'
import { lastMonths } from './months.ts'

/**
 * The length in days of the period being rated, and also of the earlier period that the trend
 * compares it with.
 */
const RATED_DAYS = 90

/** Teachers with fewer kinds of work get no rating, because one kind alone says too little. */
const FEWEST_KINDS = 2

type Kind = 'staff' | 'marks' | 'homework' | 'diary' | 'registers'

/** Something that a teacher had to do on a day, and how much of it was done: 0 to 1. */
interface Duty {
  teacherId: string
  kind: Kind
  /**
   * The day that decides to which period the duty belongs. Days are compared as text.
   */
  day: string
  done: number
}

/**
 * Arriving late counts as full presence. A status that is not listed here counts as 0.
 */
const PRESENCE: Record<string, number> = { present: 1, late: 1, 'half-day': 0.5, absent: 0 }

function dutiesOf(world: World, instituteId: string): Duty[] {
  const here = { instituteId }
  // Returns a list with one duty or none, so `flatMap` drops records that have no teacher.
  // `Number` turns true into 1 and false into 0.
  const duty = (kind: Kind, teacherId: string | null | undefined, day: string, done: number | boolean) =>
    teacherId ? [{ kind, teacherId, day, done: Number(done) }] : []
  return [
    // The teachers' own attendance. Days on leave are not counted.
    ...world.staffMarks
      .where(here)
      .filter(({ status }) => status && status !== 'leave')
      .flatMap(({ teacherId, attendanceDate, status }) =>
        duty('staff', teacherId, attendanceDate, PRESENCE[status!] ?? 0),
      ),
    ...world.marksEntries.where(here).flatMap(({ teacherId, examId, publishedAt, submittedAt, status }) => {
      const time = publishedAt ?? submittedAt
      // Marks that were neither published nor submitted are dated by the end of their exam. While
      // that day lies in the future, they fall outside the rated period and do not lower the
      // rating; afterwards they count as not done.
      const day = time ? dayOf(time) : (world.exams.get(examId)?.endDate ?? today())
      return duty('marks', teacherId, day, status === 'published')
    }),
    ...world.homework
      .where(here)
      .flatMap(({ teacherId, createdAt, publishedAt }) =>
        duty('homework', teacherId, dayOf(createdAt), publishedAt !== null),
      ),
    ...world.diaryEntries
      .where(here)
      .flatMap(({ teacherId, diaryDate, submittedAt }) => duty('diary', teacherId, diaryDate, submittedAt !== null)),
    // The registers of a section count as work of its class teacher.
    ...world.attendanceRegisters
      .where(here)
      .flatMap(({ sectionId, attendanceDate, status }) =>
        duty('registers', world.sections.get(sectionId)?.classTeacherId, attendanceDate, status === 'submitted'),
      ),
  ]
}

/**
 * An empty list gives null, so a teacher without work is not mistaken for one who did none of it.
 */
const mean = (values: number[]) =>
  values.length > 0 ? values.reduce((sum, value) => sum + value, 0) / values.length : null

/** The mean of what was done in each kind of work, on a scale from 0 to 5. */
function ratingOf(duties: Duty[]): number | null {
  // Each kind is averaged on its own first, so a kind with many records does not outweigh the
  // others. One day present (1) and 10 of 20 registers submitted (0.5) give 0.75, which is a
  // rating of 3.75.
  const kinds = groupedBy(duties, ({ kind }) => kind)
  if (kinds.size < FEWEST_KINDS) return null
  return mean(Array.from(kinds.values(), (found) => mean(found.map(({ done }) => done))!))! * 5
}

const rounded = (rating: number | null) => (rating === null ? null : Math.round(rating * 100) / 100)

/**
 * Returns the change with its sign, such as "-0.25" for 3.75 after 4. If either period has no
 * rating, the text is "+0.00", the same as for no change.
 */
function trendText(now: number | null, before: number | null): string {
  const change = now === null || before === null ? 0 : now - before
  return `${change < 0 ? '-' : '+'}${Math.abs(change).toFixed(2)}`
}

function performance(world: World, instituteId: string): TeacherPerformanceDto {
  const teachers = world.teachers.where({ instituteId })
  const duties = groupedBy(dutiesOf(world, instituteId), ({ teacherId }) => teacherId)
  // Leaves out the day `after` and includes the day `until`. Two periods that meet on a day can
  // therefore share that border without counting it twice.
  const between = (teacherId: string, after: string, until: string) =>
    (duties.get(teacherId) ?? []).filter(({ day }) => day > after && day <= until)
  const since = addDays(today(), -RATED_DAYS)

  const rows = teachers.map(({ id: teacherId, displayName: name, subjects }) => {
    const recent = between(teacherId, since, today())
    const rating = rounded(ratingOf(recent))
    const before = rounded(ratingOf(between(teacherId, addDays(since, -RATED_DAYS), since)))
    // Takes the duties that were at least partly done in the current period. For the diary, the
    // metric counts different days, so two entries on one day count once.
    const done = (kind: Kind) => recent.filter((duty) => duty.kind === kind && duty.done > 0)
    return {
      teacherId,
      name,
      subjects,
      rating,
      rank: null as number | null,
      trend: trendText(rating, before),
      metrics: {
        staffAttendanceRate: mean(recent.filter(({ kind }) => kind === 'staff').map((duty) => duty.done)),
        publishedMarks: done('marks').length,
        publishedHomework: done('homework').length,
        submittedDiaryDays: new Set(done('diary').map(({ day }) => day)).size,
        submittedAttendanceRegisters: done('registers').length,
      },
    }
  })
  // Ratings are negated to put the highest first. A negated rating is at most 0, so the 1 puts
  // teachers without a rating last. Equal ratings are ordered by name.
  const ranked = sortedBy(rows, ({ rating, name }) => [rating === null ? 1 : -rating, name])
  const ratings = ranked.map(({ rating }) => rating).filter((rating) => rating !== null)

  // The position can serve as the rank because all rated teachers come first. Teachers with equal
  // ratings still get different ranks.
  return {
    teachers: ranked.map((row, index) => ({ ...row, rank: row.rating === null ? null : index + 1 })),
    summary: {
      instituteAverage: rounded(mean(ratings)),
      facultyCount: teachers.length,
      ratedCount: ratings.length,
      monthlyTrend: lastMonths(7).map(({ month, label, lastDay }) => {
        // Day "00" sorts before the first day of the month and after the last day of the month
        // before, so the first is included although `between` leaves out its start. A teacher
        // needs two kinds of work within the month to count in it.
        const ofMonth = teachers
          .map(({ id }) => ratingOf(between(id, `${month}-00`, lastDay)))
          .filter((rating) => rating !== null)
        // A month in which no teacher has a rating is shown as 0, while the average of the
        // institute stays null in that case.
        return { label, value: rounded(mean(ofMonth)) ?? 0 }
      }),
    },
  }
}

export function teacherPerformance(api: Api) {
  api.get('/teacher-performance', (call) => performance(call.world, call.institute()))
}
