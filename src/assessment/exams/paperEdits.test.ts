import { expect, test } from 'vitest'
import { getExam, loadExamsList } from '../../data/assessment/exams.ts'
import { openSchool } from '../../data/testing.ts'
import { formatExamHeader } from './examWording.ts'
import { addPaper, editTimetable, moveListItem, removePaper } from './paperEdits.ts'

/** An exam of five papers. The service gives all of them new ids with each change. */
async function openExam() {
  const { instituteId } = await openSchool()
  const read = async () => {
    const { timetables } = await loadExamsList(instituteId)
    return timetables.find(({ examName }) => examName === 'Unit Test 1')!
  }
  const timetable = await read()
  const subjects = async () => (await read()).slots.map(({ subjectId }) => subjectId)
  return { timetable, slots: timetable.slots, examId: timetable.examId, read, subjects }
}

test('papers removed at the same time are all removed, although their ids change', async () => {
  const { examId, slots, subjects } = await openExam()
  const [a, b, c, d, e] = slots
  await Promise.all([removePaper(examId, b!), removePaper(examId, d!)])
  expect(await subjects()).toEqual([a, c, e].map((slot) => slot?.subjectId))
  await expect(removePaper(examId, b!)).rejects.toThrow('Failed to remove paper')
  expect(await subjects()).toHaveLength(3)
})

test('moving subjects to other days keeps the changes a colleague made in the meantime', async () => {
  const { timetable, examId, slots, read } = await openExam()
  const [a, b, c, d, e] = slots
  await removePaper(examId, b!)
  const paper = { subjectId: b!.subjectId, paperDate: c!.date, startsAt: '14:00', endsAt: '15:00', room: 'Hall' }
  await addPaper(examId, paper)
  await editTimetable(timetable, { order: [e!, a!, b!, c!, d!] })
  const after = await read()
  expect(after.slots.map(({ date, subjectId }) => [date, subjectId])).toEqual([
    [a!.date, e!.subjectId],
    [c!.date, a!.subjectId],
    [d!.date, c!.subjectId],
    [e!.date, d!.subjectId],
    [c!.date, b!.subjectId],
  ])
  expect(after.slots.at(-1)).toMatchObject({ startTime: '14:00', endTime: '15:00', room: 'Hall' })

  // Add it again, as after a lost response.
  await addPaper(examId, paper)
  expect((await read()).slots).toHaveLength(5)
})

test('a header with the days of the exam is updated with them, and any other stays', async () => {
  const { timetable, examId, slots, read } = await openExam()
  const { subjectId } = slots[0]!
  const ownHeader = timetable.header
  await addPaper(examId, { subjectId, paperDate: '2031-03-03', startsAt: '09:00', endsAt: '10:00', room: null })
  expect((await read()).header).toBe(ownHeader)

  const { startDate } = await getExam(examId)
  const headerUntil = (endDate: string) => formatExamHeader('Unit Test', { startDate, endDate })
  await editTimetable(timetable, { header: headerUntil('2031-03-03') })
  await addPaper(examId, { subjectId, paperDate: '2031-03-05', startsAt: '09:00', endsAt: '10:00', room: null })
  expect((await read()).header).toBe(headerUntil('2031-03-05'))
})

test.each([
  [2, 0, 'cab'],
  [0, 2, 'bca'],
  [1, 5, 'abc'],
  [0, -1, 'abc'],
])('moving the item at %i to %i', (from, to, expected) => {
  expect(moveListItem(['a', 'b', 'c'], from, to).join('')).toBe(expected)
})
