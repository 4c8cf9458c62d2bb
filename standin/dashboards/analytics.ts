/*
 * Calculates the totals and chart data of one institute from the records in the world, anew for
 * each request and without changing any record. `summary` counts records as they stand, while
 * `series` first picks a span of months and passes it to helpers that sort records into those
 * months, classes or statuses. Attendance figures go through the shared tally functions, so the
 * charts by month, class and status rest on the same submitted registers.
 */
import type { AnalyticsSeries, AnalyticsSummaryDto, LabelCount } from '../../src/data/dashboards/analytics.ts'
import type { Enrollment } from '../academics/rows.ts'
import { isOpen } from '../attendance/complaints.ts'
import type { Api } from '../kit/api.ts'
import { groupedBy, sortedBy } from '../kit/lists.ts'
import { invalid } from '../kit/refusal.ts'
import { dayOf } from '../kit/time.ts'
import type { World } from '../world.ts'
import { lastMonths, type Month } from './months.ts'
import { marksOf, percent, sizeOf, tallyOf } from './tally.ts'

/**
 * The number of months for each range, with the current month included.
 */
const MONTHS: Record<string, number> = { term: 4, year: 12 }

const LEFT = new Set(['transferred', 'dropped_out', 'graduated'])

/** The students who have not left, according to both their profiles and their enrollments. */
function presentStudents(world: World, instituteId: string) {
  const enrollments = groupedBy(world.enrollments.where({ instituteId }), ({ studentId }) => studentId)
  // A student has left when at least one enrollment ended in such a status and none is active.
  // Someone who transferred out and enrolled again still counts as present, and so does a student
  // without enrollments, unless the profile says otherwise.
  const hasLeft = (own: Enrollment[]) =>
    own.some(({ status }) => LEFT.has(status)) && own.every(({ status }) => status !== 'active')
  return world.students
    .where({ instituteId })
    .filter(({ id, status }) => status !== 'graduated' && status !== 'inactive' && !hasLeft(enrollments.get(id) ?? []))
}

function summary(world: World, instituteId: string): AnalyticsSummaryDto {
  const here = { instituteId }
  return {
    students: presentStudents(world, instituteId).length,
    teachers: world.teachers.where(here).length,
    parents: world.parents.where(here).length,
    openComplaints: world.complaints.where(here).filter(isOpen).length,
    pendingLeave: world.leaveRequests.where({ ...here, status: 'pending' }).length,
    homeworkItems: world.homework.where(here).length,
  }
}

/** Converts "at-risk" to "At risk". */
const readable = (word: string) => word.charAt(0).toUpperCase() + word.slice(1).replace(/[-_]/g, ' ')

/**
 * Only words that occur get an entry. This differs from the attendance breakdown, which starts
 * from a full tally and also lists a status with 0 marks.
 */
const countsOf = <T>(records: T[], wordOf: (record: T) => string): LabelCount[] =>
  Array.from(groupedBy(records, wordOf), ([word, { length: count }]) => ({ label: readable(word), count }))

/** One entry for each month. `dayFor` returns the day that decides to which month a record belongs. */
function monthly<T, Entry>(
  months: Month[],
  records: T[],
  dayFor: (record: T) => string,
  entry: (found: T[], month: string) => Entry,
) {
  // A day such as "2026-06-14" is filed under "2026-06". Records from months that were not asked
  // for are grouped too but not looked up, so callers can pass records of any age.
  const byMonth = groupedBy(records, (record) => dayFor(record).slice(0, 7))
  // A month without records still gets its entry, made from an empty list, so the chart has no
  // gaps.
  return months.map(({ month, label }) => ({ label, ...entry(byMonth.get(month) ?? [], month) }))
}

/**
 * Returns the classes of the active academic year, ordered by `sortOrder` and then by name. Both
 * charts by class use it and so show the same classes in the same order.
 */
function classesOf(world: World, instituteId: string) {
  const [year] = world.academicYears.where({ instituteId, status: 'active' })
  const classes = world.classes.where({ instituteId, academicYearId: year?.id ?? '' })
  return sortedBy(classes, ({ sortOrder, name }) => [sortOrder, name])
}

function enrollmentMonthly(world: World, instituteId: string, months: Month[]) {
  const enrollments = world.enrollments.where({ instituteId })
  return months.map(({ month, label, lastDay }) => {
    // An enrollment counts for a month if it was running on the month's last day. A student
    // withdrawn on 30 June is still counted in June, but one withdrawn on 29 June is not.
    const there = enrollments.filter(
      ({ enrolledOn, withdrawnOn }) => enrolledOn <= lastDay && (withdrawnOn === null || withdrawnOn >= lastDay),
    )
    // The limit on `lastDay` leaves out enrollments dated later in the current month. The set
    // counts a student with two running enrollments once.
    return {
      label,
      newEnrollments: enrollments.filter(({ enrolledOn }) => enrolledOn.startsWith(month) && enrolledOn <= lastDay)
        .length,
      totalStudents: new Set(there.map(({ studentId }) => studentId)).size,
    }
  })
}

/**
 * Averages the shares of the scores and not their raw marks, so papers with different maximums
 * weigh the same. 20 of 25 and 30 of 100 give shares of 0.8 and 0.3, and an average of 55 percent.
 */
function subjectAverages(world: World, instituteId: string, isInRange: (day: string) => boolean) {
  const shares = world.marksEntries
    .where({ instituteId, status: 'published' })
    .filter(({ publishedAt }) => publishedAt && isInRange(dayOf(publishedAt)))
    .flatMap(({ subjectId, maxMarks, scores }) => {
      // The name is also the key for grouping, so subjects with the same name share one average.
      const subjectName = world.subjects.get(subjectId)?.name ?? 'Subject'
      // A score of null is skipped and does not lower the average, while a score of 0 counts.
      return scores
        .filter(({ marks }) => marks !== null)
        .map(({ marks }) => ({ subjectName, share: marks! / maxMarks }))
    })
  // Each group holds at least one score, so `percent` does not return null here.
  const averages = Array.from(
    groupedBy(shares, ({ subjectName }) => subjectName),
    ([subjectName, found]) => ({
      subjectName,
      avgPct: percent(
        found.reduce((sum, { share }) => sum + share, 0),
        found.length,
      )!,
      scoreCount: found.length,
    }),
  )
  return sortedBy(averages, ({ subjectName }) => [subjectName])
}

function series(world: World, instituteId: string, monthCount: number): AnalyticsSeries {
  const here = { instituteId }
  const months = lastMonths(monthCount)
  // Months are compared as text, which works because the year comes first and the month has two
  // digits: "2026-03" is after "2025-12".
  const isInRange = (day: string) => day.slice(0, 7) >= months[0]!.month
  const registers = world.attendanceRegisters
    .where({ ...here, status: 'submitted' })
    .filter(({ attendanceDate }) => isInRange(attendanceDate))
  const leave = world.leaveRequests.where(here)
  const homework = world.homework.where(here)
  // Payments that were voided do not count as collected.
  const payments = world.feePayments.where({ ...here, voidedAt: null })
  const seats = groupedBy(world.enrollments.where({ ...here, status: 'active' }), ({ classId }) => classId)
  const classNameOf = (classId: string) => world.classes.get(classId)?.name
  // Registers are grouped by the name of the class, not its id. A range can reach back into an
  // earlier academic year, where the class of the same name has another id, and its registers are
  // then added to this year's class.
  const registersByClass = groupedBy(registers, ({ classId }) => classNameOf(classId))
  // Without marks the percentage is null and not 0, so an empty month differs from one in which
  // everybody was absent.
  const attendance = (found: typeof registers) => {
    const tally = tallyOf(marksOf(found))
    return { presentPct: percent(tally.present, sizeOf(tally)), markCount: sizeOf(tally) }
  }

  return {
    fromMonth: months[0]!.label,
    toMonth: months.at(-1)!.label,
    enrollmentMonthly: enrollmentMonthly(world, instituteId, months),
    attendanceMonthly: monthly(
      months,
      registers,
      ({ attendanceDate }) => attendanceDate,
      (found, month) => ({ month, ...attendance(found) }),
    ),
    attendanceBreakdown: Object.entries(tallyOf(marksOf(registers))).map(([status, count]) => ({
      label: readable(status),
      count,
    })),
    attendanceByClass: classesOf(world, instituteId).map(({ name }) => ({
      className: name,
      ...attendance(registersByClass.get(name) ?? []),
    })),
    studentStatus: countsOf(world.students.where(here), ({ status }) => status),
    enrollmentByClass: classesOf(world, instituteId).map(({ id, name }) => ({
      className: name,
      count: seats.get(id)?.length ?? 0,
    })),
    subjectAverages: subjectAverages(world, instituteId, isInRange),
    feePaymentsMonthly: monthly(
      months,
      payments,
      ({ paidOn }) => paidOn,
      (found) => ({
        collected: found.reduce((sum, { amount }) => sum + amount, 0),
        paymentCount: found.length,
      }),
    ),
    leaveMonthly: monthly(
      months,
      leave,
      ({ startDate }) => startDate,
      (found) => {
        // `requested` counts the requests of the month in whatever status, so the three counts
        // beside it can add up to less.
        const inStatus = (status: string) => found.filter((request) => request.status === status).length
        return {
          requested: found.length,
          pending: inStatus('pending'),
          approved: inStatus('approved'),
          rejected: inStatus('rejected'),
        }
      },
    ),
    leaveByStatus: countsOf(leave, ({ status }) => status),
    homeworkMonthly: monthly(
      months,
      homework,
      ({ createdAt }) => dayOf(createdAt),
      (found) => ({ created: found.length, published: found.filter(({ publishedAt }) => publishedAt).length }),
    ),
    complaintsByStatus: countsOf(world.complaints.where(here), ({ status }) => status),
  }
}

export function analytics(api: Api) {
  api.get('/analytics', (call) => summary(call.world, call.institute()))
  api.get('/analytics/series', (call) => {
    const instituteId = call.institute()
    const monthCount = MONTHS[call.query('range') ?? '']
    // A missing range, or one such as "week", finds no number of months and is refused.
    if (!monthCount) throw invalid({ range: 'must be one of term, year' })
    return series(call.world, instituteId, monthCount)
  })
}
