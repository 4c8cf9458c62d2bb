import { expect, test } from 'vitest'
import type { ClassDto, SectionDto } from '../../data/classes.ts'
import type { EnrollmentListItem } from '../../data/enrollments.ts'
import { promotionDoubts } from './promotionDoubts.ts'
import { type PromotionAction, promotionRow } from './promotionPlan.ts'

const MISPLACED = /^Not the next class/
const CROWDED = /^More students than places: Class . A \(2 for 1\)/

test.each<[PromotionAction, number, number, number, RegExp[]]>([
  ['promote', 5, 6, 0, []],
  ['promote', 5, 1, 0, [MISPLACED]],
  ['promote', 5, 5, 0, [MISPLACED]],
  ['repeat', 5, 6, 0, [MISPLACED]],
  ['repeat', 5, 5, 0, []],
  // Nursery to LKG, UKG to Class 1, and Nursery to Class 5.
  ['promote', 1000, 1000, 0, []],
  ['promote', 1000, 1, 0, []],
  ['promote', 1000, 5, 0, [MISPLACED]],
  // Somebody else has the last place.
  ['promote', 5, 6, 1, [CROWDED]],
  ['hold', 5, 1, 1, []],
])('%s from class %i to %i, where %i sit', (action, from, to, taken, doubts) => {
  const place = { classId: 'new', sectionId: 'newA' }
  const level = (id: string, sortOrder: number) => ({ id, sortOrder, name: 'Class' }) as ClassDto
  const source = { classes: [level('old', from)], sections: [] }
  const target = {
    classes: [level('new', to)],
    sections: [{ id: 'newA', classId: 'new', code: 'A', capacity: 1 } as SectionDto],
  }
  const row = promotionRow({ id: 's', classId: 'old' } as EnrollmentListItem, { action }, target, place)
  const found = promotionDoubts({ rows: [row], source, target, placed: Array(taken).fill(place) })
  expect(found).toEqual(doubts.map((doubt) => expect.stringMatching(doubt)))
})
