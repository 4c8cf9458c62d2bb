import { beforeEach, expect, test } from 'vitest'
import { NEEMGROVE } from './firstData/place.ts'
import { idFor } from './kit/ids.ts'
import { addDays, today } from './kit/time.ts'
import { type Data, startStandin, type TestClient } from './testing.ts'

const { as, dev, service } = startStandin()
const { instituteId: institute_id } = NEEMGROVE
let vidya: TestClient
// A reset replaces `service.world`, so a test must look records up while it runs and not keep them
// from before.
beforeEach(async () => {
  await dev('POST', '/reset')
  vidya = await as('vidya.hegde')
})

const message = ({ error }: { error?: Data }) => error?.message as string

test('an event never ends before it begins', async () => {
  const body = { institute_id, title: 'Book fair', kind: 'function', source: 'events' }
  const dates = { starts_on: today(), ends_on: addDays(today(), 2) }
  const { data: event } = await vidya.post('/events', { ...body, ...dates })
  const change = (fields: object) => vidya.patch(`/events/${event.id}`, fields)
  // The start moves one day and the stored end is two days ahead, so the end stays.
  expect((await change({ starts_on: addDays(today(), 1) })).data.endsOn).toBe(dates.ends_on)
  // The calendar form sends no end date, so the old one, now before the start, is cleared.
  expect((await change({ starts_on: addDays(today(), 5) })).data.endsOn).toBeNull()
  // The start is now five days ahead, so an end of today is refused and not cleared, because this
  // time the client sent it.
  expect(message(await change({ ends_on: today() }))).toBe('End date must be on or after start date')
})

test('a cancelled date is listed only to those who ask, and can still be deleted', async () => {
  const list = async (query = '') =>
    (await vidya.get(`/events?institute_id=${institute_id}&source=calendar${query}`)).data as Data[]
  const [first] = await list()
  const path = `/events/${first.id}`
  await vidya.post(`${path}/cancel`, {})
  const ids = (events: Data[]) => events.map(({ id }) => id)
  expect(ids(await list())).not.toContain(first.id)
  expect(ids((await vidya.get(`/events/calendar?institute_id=${institute_id}`)).data)).not.toContain(first.id)
  expect(ids(await list('&include_cancelled=true'))).toContain(first.id)
  // Deleting twice gives 204 both times, so a repeated request is no error.
  expect([(await vidya.delete(path)).status, (await vidya.delete(path)).status]).toEqual([204, 204])
})

test('papers are replaced as a whole, and the timetable is announced once', async () => {
  const exam = idFor('neemgrove/exam/Annual')
  const { data: before } = await vidya.get(`/exams/${exam}`)
  const paper = {
    subject_id: before.subjectSchedules[0].subjectId,
    paper_date: today(),
    starts_at: '09:00',
    ends_at: '10:00',
  }
  const change = (fields: object) => vidya.patch(`/exams/${exam}`, fields)

  // A subject's name passes the check of the body, which takes any text, and is refused only when
  // the subject is looked up.
  const unknown = await change({ subject_schedules: [{ ...paper, subject_id: 'Mathematics' }] })
  expect([unknown.status, message(unknown)]).toEqual([400, 'Subject not found in this institute'])
  // A change that sends no papers must leave the stored ones as they are, including their ids.
  expect((await change({ name: 'Final' })).data.subjectSchedules).toEqual(before.subjectSchedules)
  const { data: after } = await change({ subject_schedules: [paper] })
  expect(after.subjectSchedules).toMatchObject([{ paperDate: today(), room: null }])
  // The subject is the same as before, but the paper gets a new id, because the list is replaced
  // and not merged.
  expect(after.subjectSchedules[0].id).not.toBe(before.subjectSchedules[0].id)

  // Counts in the world of the moment. Only the difference matters, because the initial data may
  // already have such notifications.
  const news = () => service.world.notifications.where({ deepLink: '/exams' }).length
  const earlier = news()
  await change({ schedule_status: 'published' })
  await change({ schedule_status: 'published' })
  expect(news()).toBe(earlier + 1)
})

/**
 * Takes the first sheet with this status. The initial data must have one for each status used
 * below, or the `!` hides an undefined value that fails later.
 */
const ofStatus = (status: string) => service.world.marksEntries.all().find((sheet) => sheet.status === status)!

// Each row has the initial status, the action and the resulting status, where null means a refusal
// with 409. Submitting a submitted sheet succeeds without a change, but a published sheet cannot
// go back.
test.each([
  ['pending', 'submit', 'submitted'],
  ['returned', 'submit', 'submitted'],
  ['submitted', 'submit', 'submitted'],
  ['published', 'submit', null],
  ['submitted', 'publish', 'published'],
  ['pending', 'publish', null],
  ['submitted', 'return', 'returned'],
  ['submitted', 'reject', 'rejected'],
  ['published', 'return', null],
])('a %s marks sheet: %s', async (status, action, next) => {
  const { status: code, data } = await vidya.post(`/marks/entries/${ofStatus(status).id}/${action}`, {})
  expect([code, data?.status ?? null]).toEqual([next ? 200 : 409, next])
})

test('scores change line by line, only of the section and only while the teacher has the sheet', async () => {
  const sheet = ofStatus('returned')
  const [first, second] = sheet.scores
  const write = (id: string, enrollment_id: string) =>
    vidya.patch(`/marks/entries/${id}`, {
      scores: [{ enrollment_id, marks: 120.5, internal_marks: null, external_marks: null }],
    })
  // Only one line is sent. It must change in place, with the second line and the number of lines
  // as before.
  const { data } = await write(sheet.id, first!.enrollmentId)
  expect(data.scores.slice(0, 2)).toEqual([
    { ...first, marks: 120.5, internalMarks: null, externalMarks: null },
    second,
  ])
  expect(data.scores).toHaveLength(sheet.scores.length)

  const elsewhere = service.world.enrollments.all().find(({ sectionId }) => sectionId !== sheet.sectionId)!
  expect((await write(sheet.id, elsewhere.id)).status).toBe(400)
  // A student of the sheet who has moved since.
  const { classId, sectionId } = elsewhere
  // Moves the student in the world directly, so that the enrollment no longer matches the sheet's
  // section while its line is still on the sheet.
  service.world.enrollments.change(second!.enrollmentId, { classId, sectionId })
  expect((await write(sheet.id, second!.enrollmentId)).status).toBe(200)
  const published = ofStatus('published')
  expect((await write(published.id, published.scores[0]!.enrollmentId)).status).toBe(409)
})

test('there is one sheet for an exam, section, subject and teacher, with all students on it', async () => {
  const { academicYearId, classId, sectionId, subjectId, scores } = ofStatus('published')
  const body = {
    institute_id,
    academic_year_id: academicYearId,
    class_id: classId,
    section_id: sectionId,
    subject_id: subjectId,
    exam_id: idFor('neemgrove/exam/Quiz Day'),
    max_marks: 20,
  }
  // Without a teacher in the body, `teacherId` becomes null. Null counts as a value in the search
  // for duplicates, so the same body is refused the second time.
  const { data } = await vidya.post('/marks/entries', body)
  expect(data).toMatchObject({ status: 'pending', teacherId: null })
  expect(data.scores).toHaveLength(scores.length)
  expect(await vidya.post('/marks/entries', body)).toMatchObject({ status: 409 })
})
