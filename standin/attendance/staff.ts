import type { Api, Call } from '../kit/api.ts'
import { clock, day, id, list, nullable, object, oneOf, text } from '../kit/body.ts'
import { idFor } from '../kit/ids.ts'
import { sortedBy } from '../kit/lists.ts'
import { conflict, invalid } from '../kit/refusal.ts'
import { now } from '../kit/time.ts'
import { without } from '../kit/without.ts'
import type { World } from '../world.ts'

const EDIT_WINDOW_MS = 20 * 3_600_000

/** The id of a teacher's mark on a day. There is only one for each teacher and day. */
export const staffMarkIdFor = (teacherId: string, date: string) => idFor(`staff-mark/${teacherId}/${date}`)

const state = ({ world }: Call, instituteId: string, attendanceDate: string) => {
  const marks = world.staffMarks.where({ instituteId, attendanceDate })
  // All marks of a day are submitted together, so the first one has the time for all.
  return { marks, submittedAt: marks[0]?.submittedAt ?? null }
}

/**
 * Whether the teacher belongs or belonged to the institute. Deleted teachers are accepted too, because their marks are
 * kept, and clients send them back with the whole day.
 */
const worksOrWorked = ({ teachers }: World, instituteId: string, teacherId: string) =>
  (teachers.get(teacherId) ?? teachers.deleted(teacherId))?.instituteId === instituteId

function replaceDay(call: Call) {
  const { staffMarks } = call.world
  const instituteId = call.bodyInstitute()
  const mark = {
    teacherId: id,
    status: nullable(oneOf('present', 'absent', 'half-day', 'leave', 'late')),
    checkIn: nullable(clock),
    checkOut: nullable(clock),
    note: nullable(text({ min: 0 })),
  }
  const { date: attendanceDate, marks } = call.body({ date: day, marks: list(object(mark)) })
  if (!marks.every(({ teacherId }) => worksOrWorked(call.world, instituteId, teacherId)))
    throw invalid({ marks: 'name a teacher of another institute' })
  if (new Set(marks.map(({ teacherId }) => teacherId)).size < marks.length)
    throw invalid({ marks: 'name a teacher twice' })

  const before = state(call, instituteId, attendanceDate)
  if (before.submittedAt) throw conflict('This day is submitted. Reopen it first.')
  for (const { id: markId } of before.marks) staffMarks.delete(markId)
  for (const fields of marks)
    staffMarks.save({
      id: staffMarkIdFor(fields.teacherId, attendanceDate),
      instituteId,
      attendanceDate,
      ...fields,
      dayStatus: 'draft',
      submittedAt: null,
    })
}

function submitDay(call: Call) {
  const instituteId = call.bodyInstitute()
  const { marks, submittedAt } = state(call, instituteId, call.body({ date: day }).date)
  if (marks.length === 0) throw invalid('Nobody is marked on this day.')
  // Keep the first submission time, or a second click would extend the time for editing.
  if (submittedAt) return
  const submitted = { dayStatus: 'submitted', submittedAt: now() } as const
  for (const mark of marks) call.world.staffMarks.change(mark.id, submitted)
}

function reopenDay(call: Call) {
  const instituteId = call.bodyInstitute()
  const { marks, submittedAt } = state(call, instituteId, call.body({ date: day }).date)
  if (submittedAt && Date.now() - Date.parse(submittedAt) > EDIT_WINDOW_MS) throw conflict('Edit window closed')
  if (submittedAt)
    for (const mark of marks) call.world.staffMarks.change(mark.id, { dayStatus: 'draft', submittedAt: null })
}

export function staffAttendance(api: Api) {
  api.get('/staff-attendance', (call) => {
    const [date, from, to] = [call.query('date'), call.query('from'), call.query('to')]
    const found = call
      .records(call.world.staffMarks, 'teacherId', 'dayStatus')
      .filter(({ attendanceDate }) => !date || attendanceDate === date)
      .filter(({ attendanceDate }) => (!from || attendanceDate >= from) && (!to || attendanceDate <= to))
    return sortedBy(found, ({ attendanceDate }) => [attendanceDate]).map((mark) => without(mark, 'instituteId'))
  })
  api.put('/staff-attendance/day', replaceDay)
  api.post('/staff-attendance/day/submit', submitDay)
  api.post('/staff-attendance/day/reopen', reopenDay)
}
