import { beforeAll, expect, test } from 'vitest'
import { loadMarksSheet, type MarksEntryItem, type MarksScoreDto } from '../../data/assessment/marks.ts'
import { openSchool, type School } from '../../data/testing.ts'
import { publishMarksEntry, updateMarksEntry } from './marksWrites.ts'

let school: School
beforeAll(async () => {
  school = await openSchool()
})

async function openReadySheet(): Promise<MarksEntryItem> {
  const ready = school.world.marksEntries.where({ instituteId: school.instituteId, status: 'submitted' })
  const { sheet } = await loadMarksSheet(ready[0]!.id)
  return sheet!
}

test('only marks that were on the screen are published', async () => {
  const { marksEntries } = school.world
  const shown = await openReadySheet()
  const before = marksEntries.get(shown.id)!
  const [first, ...others] = before.scores
  marksEntries.add({ ...before, scores: [...others, { ...first!, marks: 3 }] })
  await expect(publishMarksEntry(shown)).rejects.toThrow('have changed')
  expect(marksEntries.get(shown.id)!.status).toBe('submitted')

  // The order of the scores does not matter.
  marksEntries.add({ ...before, scores: before.scores.toReversed() })
  await publishMarksEntry(shown)
  expect(marksEntries.get(shown.id)!.status).toBe('published')
})

test('two colleagues can each fill in one column without losing the other', async () => {
  const { marksEntries } = school.world
  const [sheet] = marksEntries.where({ instituteId: school.instituteId, status: 'pending' })
  const [{ enrollmentId }] = sheet!.scores as [MarksScoreDto]
  const scoreNow = () => marksEntries.get(sheet!.id)!.scores.find((score) => score.enrollmentId === enrollmentId)
  const type = (marks: Partial<MarksScoreDto>) =>
    updateMarksEntry(sheet!.id, { maxMarks: 100, scores: [{ enrollmentId, ...marks }] })
  await type({ internalMarks: 18 })
  await type({ externalMarks: 62.5 })
  expect(scoreNow()).toMatchObject({ internalMarks: 18, externalMarks: 62.5, marks: 80.5 })

  await expect(type({ internalMarks: 60 })).rejects.toThrow('a total is now above the maximum')
  expect(scoreNow()).toMatchObject({ internalMarks: 18 })
})
