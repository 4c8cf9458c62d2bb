/*
 * Gives each teacher who is not pending one mark per school day, drawn from a seeded generator and
 * replaced by leave where there is one. For `NEEMGROVE` it then adds two special cases: a mark
 * whose teacher is gone, and a late arrival. Teachers, holidays and leave must already be in the
 * world.
 */
import type { StaffAttendanceMarkDto } from '../../src/data/attendance/staffAttendance.ts'
import { peopleOnLeave } from '../attendance/leave.ts'
import { staffMarkIdFor } from '../attendance/staff.ts'
import { timeOn, today } from '../kit/time.ts'
import type { World } from '../world.ts'
import { NEEMGROVE, type Place } from './place.ts'
import { Random } from './random.ts'
import { schoolDaysBefore } from './schoolDays.ts'

const HOUR_MS = 3_600_000

type Presence = Pick<StaffAttendanceMarkDto, 'status' | 'checkIn' | 'checkOut' | 'note'>
const absent: Presence = { status: 'absent', checkIn: null, checkOut: null, note: null }
const onLeave: Presence = { ...absent, status: 'leave' }

/**
 * Makes both draws before choosing, so each call uses up two numbers whatever the outcome. About
 * 1.5% are absent, 1.5% leave at noon and 97% are present, with check-in from 08:02 to 08:21.
 */
function presenceOf(random: Random): Presence {
  const lot = random.next()
  const checkIn = `08:${String(2 + random.below(20)).padStart(2, '0')}`
  if (lot < 0.015) return { ...absent, note: 'Did not call.' }
  if (lot < 0.03) return { status: 'half-day', checkIn, checkOut: '12:30', note: 'Left at noon.' }
  return { status: 'present', checkIn, checkOut: '15:10', note: null }
}

/** Adds and deletes a teacher, so that marks without a teacher record exist. */
function addFormerTeacher(world: World, place: Place): string {
  // The copy needs at least one teacher in the institute. Its `userProfileId` is cleared so that
  // it does not share the colleague's account.
  const [colleague] = world.teachers.where({ instituteId: place.instituteId })
  const id = place.id('teacher/former')
  world.teachers.add({ ...colleague!, id, displayName: 'Usha Nair', userProfileId: null })
  world.teachers.delete(id)
  return id
}

/**
 * Adds the teachers' attendance on sixty school days. The last day was submitted 15 hours ago and can still be
 * reopened.
 */
export function addStaffAttendance(world: World, place: Place) {
  const { instituteId } = place
  const random = new Random(`${place.key}/staff-attendance`)
  const teachers = world.teachers.where({ instituteId }).filter(({ status }) => status !== 'pending')
  const days = schoolDaysBefore(world, place, today(), 60)

  for (const [daysAgo, attendanceDate] of days.entries()) {
    const submittedAt =
      daysAgo === 0 ? new Date(Date.now() - 15 * HOUR_MS).toISOString() : timeOn(attendanceDate, '15:45')
    const add = (teacherId: string, presence: Presence) =>
      world.staffMarks.add({
        id: staffMarkIdFor(teacherId, attendanceDate),
        instituteId,
        teacherId,
        attendanceDate,
        ...presence,
        dayStatus: 'submitted',
        submittedAt,
      })
    const away = peopleOnLeave(world, instituteId, attendanceDate)
    for (const { id } of teachers) {
      // Drawn even for a teacher on leave, so that a leave does not change the marks of others.
      const presence = presenceOf(random)
      add(id, away.has(id) ? onLeave : presence)
    }
  }
  if (place !== NEEMGROVE) return
  const [yesterday] = world.staffMarks.where({ attendanceDate: days[0], instituteId })
  const teacherId = addFormerTeacher(world, place)
  world.staffMarks.add({ ...yesterday!, id: staffMarkIdFor(teacherId, days[0]!), teacherId, ...absent })
  // Index 45 is the 46th school day back. The copied mark keeps its id, teacher and day.
  const [old] = world.staffMarks.where({ attendanceDate: days[45], instituteId, status: 'present' })
  world.staffMarks.add({ ...old!, status: 'late', checkIn: '08:50' })
}
