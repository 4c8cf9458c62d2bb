/*
 * Builds the rows of each report from the records in the world, without writing a file or changing
 * a record. Each exported report is a function that takes an extract and returns a header row
 * followed by data rows, whose cells must stand in the order of the header. The attendance reports
 * share one path: submitted registers are filtered, grouped and then tallied. Each report applies
 * only the limits that suit its records, so the student list and the fee payments ignore both the
 * dates and the academic year.
 */
import type { AttendanceRegisterDto } from '../../src/data/attendance/attendance.ts'
import type { Cell } from '../kit/csv.ts'
import { groupedBy, sortedBy } from '../kit/lists.ts'
import { addDays, dayOf, weekday } from '../kit/time.ts'
import type { World } from '../world.ts'
import { marksOf, percent, sizeOf, type Tally, tallyOf } from './tally.ts'

/** The data that a report covers. */
interface Extract {
  world: World
  instituteId: string
  /**
   * The first day covered, or null for no limit at the start. The last day below works the same
   * way, and both days belong to the range.
   */
  fromDate: string | null
  toDate: string | null
  /**
   * Null covers all academic years.
   */
  academicYearId: string | null
}

/** Returns the rows of a report. The first row contains the column names. */
export type Contents = (extract: Extract) => Cell[][]

/**
 * Tests whether a period overlaps the range, not whether it lies inside it. Leave from 8 to 12
 * March belongs to a report from 10 to 20 March, because it ends after the 10th and begins before
 * the 20th. A record with a single day passes only that day.
 */
const isWithin = ({ fromDate, toDate }: Extract, firstDay: string, lastDay = firstDay) =>
  (!fromDate || lastDay >= fromDate) && (!toDate || firstDay <= toDate)

const isOfYear = ({ academicYearId }: Extract, record: { academicYearId: string }) =>
  !academicYearId || record.academicYearId === academicYearId

/**
 * A class that is not found gives undefined instead of an error, so the row is still written. The
 * same holds for sections.
 */
const nameOfClass = (world: World, classId: string) => world.classes.get(classId)?.name
const nameOfSection = (world: World, sectionId: string) => world.sections.get(sectionId)?.name

/**
 * Lists students in every status, sorted by name. Class and section are the labels from the
 * profile, not looked up through an enrollment.
 */
export const students: Contents = ({ world, instituteId }) => [
  [
    'Name',
    'Admission number',
    'Class',
    'Section',
    'Roll number',
    'Status',
    'Gender',
    'Date of birth',
    'Emergency phone',
  ],
  ...sortedBy(world.students.where({ instituteId }), ({ displayName }) => [displayName]).map((student) => [
    student.displayName,
    student.admissionNumber,
    student.classLabel,
    student.sectionLabel,
    student.rollNo,
    student.status,
    student.gender,
    student.dateOfBirth,
    student.emergencyContact,
  ]),
]

/**
 * Drafts are left out here, so no attendance report counts them.
 */
function submittedRegisters(extract: Extract) {
  const { world, instituteId } = extract
  return world.attendanceRegisters
    .where({ instituteId, status: 'submitted' })
    .filter((register) => isOfYear(extract, register) && isWithin(extract, register.attendanceDate))
}

const TALLY_COLUMNS = ['Present', 'Absent', 'Leave', 'Present %']
/**
 * The cells follow the order of `TALLY_COLUMNS`. The percentage is null when there are no marks.
 */
const tallyCells = (tally: Tally) => [tally.present, tally.absent, tally.leave, percent(tally.present, sizeOf(tally))]

/** A report on attendance that adds up the registers with equal values in the given columns. */
const attendance =
  (columns: string[], cellsOf: (world: World, register: AttendanceRegisterDto) => Cell[]): Contents =>
  (extract) => {
    const cells = (register: AttendanceRegisterDto) => cellsOf(extract.world, register)
    // The cells themselves are the key, so registers that would show the same values share one
    // row. Classes with the same name are therefore added up together, even if their ids differ.
    // JSON keeps the borders between cells, so "A" and "BC" do not match "AB" and "C".
    const groups = groupedBy(submittedRegisters(extract), (register) => JSON.stringify(cells(register)))
    // The first register can stand for its whole group, because all registers in it have equal
    // cells.
    return [
      [...columns, ...TALLY_COLUMNS],
      ...Array.from(groups.values(), (registers) => [
        ...cells(registers[0]!),
        ...tallyCells(tallyOf(marksOf(registers))),
      ]),
    ]
  }

/**
 * Returns two cells, in the order of the columns "Class" and "Section".
 */
const place = (world: World, { classId, sectionId }: AttendanceRegisterDto) => [
  nameOfClass(world, classId),
  nameOfSection(world, sectionId),
]

export const attendanceDaily = attendance(['Date', 'Class', 'Section', 'Slot'], (world, register) => [
  register.attendanceDate,
  ...place(world, register),
  register.slotLabel,
])
/**
 * Moves the date back to the day that `weekday` numbers 1; a day numbered 3 goes back by 2.
 * Registers from one week then have the same first cell and end up in one row.
 */
export const attendanceWeekly = attendance(['Week from', 'Class', 'Section'], (world, register) => [
  addDays(register.attendanceDate, 1 - weekday(register.attendanceDate)),
  ...place(world, register),
])
export const attendanceByClass = attendance(['Class'], (world, { classId }) => [nameOfClass(world, classId)])
export const attendanceBySection = attendance(['Class', 'Section'], place)

/**
 * Groups by student id, so two students with the same name keep separate rows. One row holds all
 * marks of a student, even from several classes, while the class and section shown come from the
 * current profile.
 */
export const attendanceByStudent: Contents = (extract) => {
  const marks = groupedBy(marksOf(submittedRegisters(extract)), ({ studentId }) => studentId)
  return [
    ['Student', 'Admission number', 'Class', 'Section', ...TALLY_COLUMNS],
    ...Array.from(marks, ([studentId, found]) => {
      const student = extract.world.students.get(studentId)
      return [
        student?.displayName ?? studentId,
        student?.admissionNumber,
        student?.classLabel,
        student?.sectionLabel,
        ...tallyCells(tallyOf(found)),
      ]
    }),
  ]
}

/**
 * Writes one row for each score. A score of null keeps its row, unlike in the subject averages,
 * where it is skipped. Only the academic year limits this report.
 */
export const marks: Contents = (extract) => {
  const { world, instituteId } = extract
  const published = world.marksEntries
    .where({ instituteId, status: 'published' })
    .filter((entry) => isOfYear(extract, entry))
  return [
    ['Exam', 'Subject', 'Class', 'Section', 'Student', 'Marks', 'Maximum'],
    ...published.flatMap(({ examId, subjectId, classId, sectionId, maxMarks, scores }) =>
      scores.map(({ studentId, marks: score }) => [
        world.exams.get(examId)?.name,
        world.subjects.get(subjectId)?.name,
        nameOfClass(world, classId),
        nameOfSection(world, sectionId),
        world.students.get(studentId)?.displayName ?? studentId,
        score,
        maxMarks,
      ]),
    ),
  ]
}

/**
 * Voided payments stay in the list and show the day on which they were voided, so adding up the
 * amounts also adds those.
 */
export const fees: Contents = ({ world, instituteId }) => [
  ['Receipt', 'Paid on', 'Student', 'Admission number', 'Class', 'Method', 'Amount', 'Voided on'],
  ...world.feePayments.where({ instituteId }).map((payment) => {
    // If the student is not found, the id takes the place of the name, so the payment does not
    // disappear from the report.
    const student = world.students.get(payment.studentId)
    return [
      payment.receiptNo,
      payment.paidOn,
      student?.displayName ?? payment.studentId,
      student?.admissionNumber,
      nameOfClass(world, payment.classId),
      payment.method,
      payment.amount,
      payment.voidedAt && dayOf(payment.voidedAt),
    ]
  }),
]

/**
 * An application that was not submitted is dated by its creation. The same day decides whether the
 * row is included and is shown in it.
 */
export const admissions: Contents = (extract) => [
  ['Applicant', 'Class', 'Status', 'Applied on', 'Note'],
  ...extract.world.admissionApplications
    .where({ instituteId: extract.instituteId })
    .map((application) => ({ application, day: dayOf(application.submittedAt ?? application.createdAt) }))
    .filter(({ day }) => isWithin(extract, day))
    .map(({ application: { studentDisplayName, payload, status, decisionNote }, day }) => [
      studentDisplayName,
      payload.grade,
      status,
      day,
      decisionNote,
    ]),
]

/**
 * Includes a request if any part of the leave touches the range, and shows its full period. The
 * name is looked up among the students first and then among the teachers.
 */
export const leave: Contents = (extract) => {
  const { world, instituteId } = extract
  return [
    ['Name', 'Kind', 'Leave', 'From', 'To', 'Status', 'Reason'],
    ...world.leaveRequests
      .where({ instituteId })
      .filter(({ startDate, endDate }) => isWithin(extract, startDate, endDate))
      .map((request) => [
        (world.students.get(request.studentId) ?? world.teachers.get(request.teacherId))?.displayName,
        request.subjectKind,
        request.leaveType,
        request.startDate,
        request.endDate,
        request.status,
        request.reason,
      ]),
  ]
}

/**
 * An event without an end lasts one day, both for the limits and in the "To" column. A cancelled
 * event is shown as cancelled even if it was published.
 */
export const events: Contents = (extract) => [
  ['Title', 'Kind', 'From', 'To', 'Place', 'State'],
  ...extract.world.events
    .where({ instituteId: extract.instituteId })
    .filter(({ startsOn, endsOn }) => isWithin(extract, startsOn, endsOn ?? startsOn))
    .map(({ title, kind, startsOn, endsOn, location, published, cancelled }) => [
      title,
      kind,
      startsOn,
      endsOn ?? startsOn,
      location,
      cancelled ? 'cancelled' : published ? 'published' : 'draft',
    ]),
]

export const complaints: Contents = (extract) => [
  ['Title', 'Category', 'Priority', 'Status', 'Sent on', 'Answer'],
  ...extract.world.complaints
    .where({ instituteId: extract.instituteId })
    .filter(({ createdAt }) => isWithin(extract, dayOf(createdAt)))
    .map(({ title, category, priority, status, createdAt, responseNote }) => [
      title,
      category,
      priority,
      status,
      dayOf(createdAt),
      responseNote,
    ]),
]

/**
 * Writes one row for each enrollment, so a student enrolled in two years appears twice. Class,
 * section and roll number come from the enrollment and thus show where the student was in that
 * year.
 */
export const academicYearRecords: Contents = (extract) => {
  const { world, instituteId } = extract
  const enrollments = world.enrollments.where({ instituteId }).filter((enrollment) => isOfYear(extract, enrollment))
  return [
    ['Academic year', 'Student', 'Admission number', 'Class', 'Section', 'Roll number', 'Status', 'From', 'To'],
    ...enrollments.map(({ academicYearId, studentId, classId, sectionId, rollNo, status, enrolledOn, withdrawnOn }) => {
      const student = world.students.get(studentId)
      return [
        world.academicYears.get(academicYearId)?.name,
        student?.displayName ?? studentId,
        student?.admissionNumber,
        nameOfClass(world, classId),
        nameOfSection(world, sectionId),
        rollNo,
        status,
        enrolledOn,
        withdrawnOn,
      ]
    }),
  ]
}
