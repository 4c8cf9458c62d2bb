import { beforeAll, expect, test } from 'vitest'
import { loadMarksSheet, type MarksEntryItem } from '../../data/marks.ts'
import { openSchool, type School } from '../../data/testing.ts'
import { publishMarksEntry } from './marksWrites.ts'

let school: School
beforeAll(async () => {
  school = await openSchool()
})

async function openReadySheet(): Promise<MarksEntryItem> {
  const ready = school.world.marksEntries.where({ instituteId: school.instituteId, status: 'submitted' })
  const { sheet } = await loadMarksSheet(ready[0]!.id)
  return sheet!
}

test('families see the marks that were on the screen, and no others', async () => {
  const { marksEntries } = school.world
  const shown = await openReadySheet()
  const before = marksEntries.get(shown.id)!
  const [first, ...others] = before.scores
  marksEntries.add({ ...before, scores: [...others, { ...first!, marks: 3 }] })
  await expect(publishMarksEntry(shown)).rejects.toThrow('have changed')
  expect(marksEntries.get(shown.id)!.status).toBe('submitted')

  // The same marks in another order are the same marks.
  marksEntries.add({ ...before, scores: before.scores.toReversed() })
  await publishMarksEntry(shown)
  expect(marksEntries.get(shown.id)!.status).toBe('published')
})
