/*
 * Checks how `sectionChoices` merges and sorts sections, using three classes with one section
 * each.
 */
import { expect, test } from 'vitest'
import type { ClassDto, SectionDto } from '../../data/classes/classes.ts'
import { sectionChoices } from './sectionChoices.ts'

test('a section that exists every year is one choice, and class 9 comes before class 10', () => {
  // "Class 10" comes first and twice, so neither the input order nor a plain text order, where
  // "10" precedes "9", would pass.
  const classes = [
    { id: 'ten', name: 'Class 10' },
    { id: 'ten of last year', name: 'Class 10' },
    { id: 'nine', name: 'Class 9' },
  ] as ClassDto[]
  const sections = classes.map(({ id }) => ({ id: `A of ${id}`, classId: id, code: 'A' })) as SectionDto[]
  expect(sectionChoices({ classes, sections }).map(({ key, label }) => [key, label])).toEqual([
    ['9::A', 'Class 9 · Sec A'],
    ['10::A', 'Class 10 · Sec A'],
  ])
})
