/*
 * Checks the initial data as a whole: that it can be repeated, that its numbers and labels agree
 * between tables, and that it holds on awkward dates. One world is made before the tests and
 * shared by them, so they may only read it. Tests that need another run or another date make their
 * own.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { groupedBy } from '../kit/lists.ts'
import { today } from '../kit/time.ts'
import type { World } from '../world.ts'
import { NEEMGROVE } from './place.ts'
import { firstWorld } from './world.ts'

const make = () => firstWorld({ password: 'hash', pin: 'hash' })
const ofHere = { instituteId: NEEMGROVE.instituteId }
let world: World
beforeAll(() => {
  world = make()
})

// The fastest of three runs counts, so a single slow run does no harm. The usage is in
// microseconds, hence the division. The last world made is then compared with the shared one, row
// by row.
test('the initial data is created quickly and is always the same', () => {
  let again = world
  const times = [1, 2, 3].map(() => {
    const start = process.cpuUsage()
    again = make()
    // CPU time, because the machine may be busy with something else.
    return process.cpuUsage(start).user / 1000
  })
  // Usually 200 ms. The slowest machine that runs these tests takes three times as long.
  expect(Math.min(...times)).toBeLessThan(1000)
  expect(again.students.all()).toEqual(world.students.all())
  expect(again.timetableSlots.all()).toEqual(world.timetableSlots.all())
})

test('numbers agree between people, seats and accounts', () => {
  const students = world.students.where(ofHere)
  const seats = world.enrollments.where({ ...ofHere, status: 'active' })
  expect(seats).toHaveLength(1200)
  // As many different students as seats means that no student holds two active seats.
  expect(new Set(seats.map(({ studentId }) => studentId)).size).toBe(1200)
  expect(students.filter(({ status }) => status === 'graduated')).toHaveLength(94)
  expect(world.retentionReviews.where(ofHere)).toHaveLength(94)
  expect(students).toHaveLength(1300)
  expect(world.teachers.where(ofHere)).toHaveLength(58)
  expect(world.staff.where(ofHere)).toHaveLength(12)
  const photographed = students.filter(({ photoAssetPath }) => photoAssetPath)
  expect(photographed).toHaveLength(400)
  const parents = world.parents.where(ofHere).length
  expect(parents > 900 && parents < 1000).toBe(true)

  // Covers people of all institutes. Those without an account pass, but an id that is present must
  // lead to an existing account.
  for (const { userProfileId } of [...students, ...world.parents.all(), ...world.teachers.all()])
    expect(!userProfileId || world.accounts.get(userProfileId)).toBeTruthy()
  const emails = world.accounts.all().map(({ email }) => email)
  expect(new Set(emails).size).toBe(emails.length)
})

test('labels agree between records, and no section exceeds its capacity', () => {
  // Also covers the seats of all institutes. The labels on a student are copies of the names of
  // class and section, so this finds copies that have drifted apart.
  const seats = groupedBy(world.enrollments.where({ status: 'active' }), ({ sectionId }) => sectionId)
  for (const [sectionId, taken] of seats) {
    const section = world.sections.get(sectionId)!
    const { name } = world.classes.get(section.classId)!
    expect(taken.length).toBeLessThanOrEqual(section.capacity!)
    for (const { studentId, rollNo } of taken) {
      const labels = { classLabel: name, sectionLabel: section.name, rollNo }
      expect(world.students.get(studentId)).toMatchObject(labels)
    }
  }
  // Checks each assignment from three sides: the labels of the teacher, the subjects of the
  // teacher and the classes of the subject.
  for (const assignment of world.timetableAssignments.where({ status: 'active' })) {
    const section = world.sections.get(assignment.sectionId)!
    const teacher = world.teachers.get(assignment.teacherId)!
    const subject = world.subjects.get(assignment.subjectId)!
    const { code } = world.classes.get(section.classId)!
    expect(teacher.assignedSectionLabels).toContain(`${code}-${section.code}`)
    expect(teacher.subjects).toContain(subject.name)
    expect(subject.applicableClassCodes).toContain(code)
  }
})

// The section is left out of the key. A teacher with two sections in the same period gives the
// same text twice, and the set becomes smaller than the list.
test('no teacher has two lessons at once', () => {
  const places = world.timetableSlots
    .where({ status: 'active' })
    .map(({ teacherAssignmentId, dayOfWeek, periodIndex }) => {
      const { teacherId } = world.timetableAssignments.get(teacherAssignmentId)!
      return `${teacherId} ${dayOfWeek} ${periodIndex}`
    })
  expect(new Set(places).size).toBe(places.length)
})

// In August the year starts eight months back: 2026-08-01 gives 2025-12-01 to 2026-11-30. With
// seven months it would run from January to December, and the two years in its name would be
// equal. The other dates try a leap day and both sides of a new year.
test.each(['2026-08-01', '2028-02-29', '2027-01-01', '2026-12-31'])(
  'on %s the active year holds today and at least seven months of history',
  (date) => {
    // Noon at this offset is 06:30 in UTC, so the date is the same in both.
    vi.useFakeTimers({ now: new Date(`${date}T12:00:00+05:30`) })
    const then = make()
    vi.useRealTimers()
    const [year] = then.academicYears.where({ ...ofHere, status: 'active' })
    expect(year!.startsOn < date && year!.endsOn > date).toBe(true)
    expect(Number(year!.name.slice(5)) - Number(year!.name.slice(0, 4))).toBe(1)
    // Compares month and day only. Three is the one student and two teachers that the next test
    // expects, and here they must exist even on 29 February.
    const birthdays = [...then.students.where(ofHere), ...then.teachers.where(ofHere)].filter(
      ({ dateOfBirth }) => dateOfBirth!.slice(5) === date.slice(5),
    )
    expect(birthdays.length).toBeGreaterThanOrEqual(3)
  },
)

test('only chosen people have their birthday today', () => {
  const bornToday = ({ dateOfBirth }: { dateOfBirth: string | null }) => dateOfBirth?.slice(5) === today().slice(5)
  expect(world.students.where(ofHere).filter(bornToday)).toHaveLength(1)
  expect(world.teachers.where(ofHere).filter(bornToday)).toHaveLength(2)
})
