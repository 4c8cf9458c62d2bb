/*
 * Creates leave requests of teachers and students for one place. `ofTeacher` and `ofStudent` turn
 * a record into the person part of a request, and `add` completes it with dates, status and note.
 * Neemgrove first gets a few fixed requests, then both places get a series reaching back in time.
 * Teachers, enrollments, parents and links must be in the world already.
 */
import type { LeaveRequestDto } from '../../src/data/leave.ts'
import { addDays, earlier, timeOn, today } from '../kit/time.ts'
import type { World } from '../world.ts'
import { sectionNamed } from './academics.ts'
import { NEEMGROVE, type Place } from './place.ts'
import { Random } from './random.ts'

/**
 * The number of days counts both the first and the last day.
 */
const REASONS: [leaveType: string, reason: string | null, days: number][] = [
  ['Sick leave', 'Fever since the evening.', 2],
  ['Family event', 'A wedding in the family.', 3],
  ['Sick leave', null, 1],
  ['Travel', 'The grandparents are moving house.', 2],
  ['Medical appointment', 'A visit to the eye doctor.', 1],
]

const PAST_STATUSES: LeaveRequestDto['status'][] = ['approved', 'rejected', 'approved', 'ignored', 'cancelled']
const NOTES: Partial<Record<LeaveRequestDto['status'], string>> = {
  approved: 'Accepted.',
  rejected: 'The exams are held on these days.',
}

/** Requests of seven months. At Neemgrove some are pending, and two people are on leave today. */
export function addLeave(world: World, place: Place) {
  const { instituteId } = place
  const random = new Random(`${place.key}/leave`)
  const teachers = world.teachers.where({ instituteId, status: 'active' })
  const seats = world.enrollments.where({ instituteId, status: 'active' })
  // Ids follow the order of the `add` calls, so a request inserted earlier renumbers those after
  // it.
  let count = 0

  const add = (
    person: Pick<LeaveRequestDto, 'subjectKind'> & Partial<LeaveRequestDto>,
    status: LeaveRequestDto['status'],
    startsIn: number,
    [leaveType, reason, days]: (typeof REASONS)[number],
  ) => {
    const startDate = addDays(today(), startsIn)
    // One day of leave starts and ends on the same date. The request was made the evening before
    // it starts, or yesterday if it starts today or later. `person` is spread last so that it
    // replaces the null defaults.
    world.leaveRequests.add({
      id: place.id(`leave/${++count}`),
      instituteId,
      studentId: null,
      teacherId: null,
      requestedByUserId: null,
      classId: null,
      sectionId: null,
      leaveType,
      startDate,
      endDate: addDays(startDate, days - 1),
      reason,
      status,
      intendedApproverRole: null,
      decisionNote: NOTES[status] ?? null,
      createdAt: earlier(timeOn(addDays(startDate < today() ? startDate : today(), -1), '19:10')),
      ...person,
    })
  }
  const ofTeacher = ({ id: teacherId, userProfileId }: (typeof teachers)[number]) => ({
    subjectKind: 'teacher' as const,
    teacherId,
    requestedByUserId: userProfileId,
    intendedApproverRole: random.chance(0.7) ? ('principal' as const) : ('institute_admin' as const),
  })
  const ofStudent = ({ studentId, classId, sectionId }: (typeof seats)[number]) => {
    // Without an active parent link, or with a parent who has no account, the request names no
    // requesting user.
    const [link] = world.parentLinks.where({ studentId, status: 'active' })
    const requestedByUserId = world.parents.get(link?.parentId)?.userProfileId ?? null
    return { subjectKind: 'student' as const, studentId, classId, sectionId, requestedByUserId }
  }

  if (place === NEEMGROVE) {
    const [absentStudent] = world.enrollments.where({ sectionId: sectionNamed(world, place, 'CLASS-10-A').id })
    // Needs a teacher already marked as on leave. The `teachers` list above cannot supply one,
    // since it holds active teachers only.
    const [absentTeacher] = world.teachers.where({ instituteId, status: 'on_leave' })
    add(ofTeacher(teachers[6]!), 'pending', 3, ['Family event', 'My sister is getting married.', 2])
    add(ofTeacher(teachers[23]!), 'pending', 8, ['Medical appointment', null, 1])
    add(ofStudent(seats[700]!), 'pending', 1, REASONS[0]!)
    // Three days from yesterday, so the leave runs until tomorrow and covers today. The teacher's
    // 21 days began 9 days ago and end in 11.
    add(ofStudent(absentStudent!), 'approved', -1, REASONS[1]!)
    add(ofTeacher(absentTeacher!), 'approved', -9, ['Medical leave', 'An operation and the time to recover.', 21])
  }
  const past = place === NEEMGROVE ? 25 : 6
  for (let index = 0; index < past; index++) {
    // Every status occurs for both teachers and students.
    const status = PAST_STATUSES[(index + Math.floor(index / 5)) % PAST_STATUSES.length]!
    // Teachers take the first two places of every five. The status shifts by one after each five,
    // so request 0 is approved and request 5 rejected.
    const person = index % 5 < 2 ? ofTeacher(random.pick(teachers)) : ofStudent(random.pick(seats))
    // Starts lie 4, 12, 20 and more days back. The longest reason lasts 3 days, so these leaves
    // have ended before today.
    add(person, status, -4 - 8 * index, REASONS[index % REASONS.length]!)
  }
}
