import type { MarksScoreItem } from '../../data/assessment/marks.ts'
import type { Entries } from '../../shell/form/EntryGrid.tsx'
import type { FieldErrors } from '../../shell/form/useFormValues.ts'
import { type ScoreChange, type ScoreInput, sumOf } from './marksWrites.ts'

/** The form values of a sheet: one per cell, and the maximum. */
export type ScoreValues = Entries & { maxMarks: number | null }

/** A student with the scores already saved. */
export type ScoreRow = ScoreInput & Pick<MarksScoreItem, 'rollNo' | 'name'>

/** The marks of a student. Each has its own cell in the form. */
const MARKS = ['marks', 'internalMarks', 'externalMarks'] as const

const typedMark = ({ enrollmentId }: ScoreRow, values: Entries, name: (typeof MARKS)[number]) =>
  values[`${enrollmentId}.${name}`] ?? null

export const scoreCells = (rows: readonly ScoreRow[]): Entries =>
  Object.fromEntries(rows.flatMap((row) => MARKS.map((name) => [`${row.enrollmentId}.${name}`, row[name]])))

/** The row with the entered values: internal and external marks or, if the exam has no such parts, the total. */
export function enteredScore(row: ScoreRow, values: Entries, hasParts: boolean): ScoreInput {
  const { enrollmentId, marks } = row
  const internalMarks = typedMark(row, values, 'internalMarks')
  const externalMarks = typedMark(row, values, 'externalMarks')
  if (!hasParts) return { enrollmentId, internalMarks, externalMarks, marks: typedMark(row, values, 'marks') }
  // Some sheets have only a total. Keep it until one of the parts is changed.
  const isTouched = internalMarks !== row.internalMarks || externalMarks !== row.externalMarks
  return { enrollmentId, internalMarks, externalMarks, marks: isTouched ? sumOf(internalMarks, externalMarks) : marks }
}

/** Only the changed cells, because a colleague may be entering the others, even for the same student. */
export const changedScores = (rows: readonly ScoreRow[], values: Entries): ScoreChange[] =>
  rows.flatMap((row) => {
    const typed = MARKS.filter((name) => typedMark(row, values, name) !== row[name])
    if (typed.length === 0) return []
    return {
      enrollmentId: row.enrollmentId,
      ...Object.fromEntries(typed.map((name) => [name, typedMark(row, values, name)])),
    }
  })

/**
 * Returns an error for each student whose total exceeds the maximum, even if internal and external marks are each
 * valid.
 */
export function totalErrors(rows: readonly ScoreRow[], values: ScoreValues, hasParts: boolean): FieldErrors<Entries> {
  const max = values.maxMarks ?? Infinity
  const tooHigh = rows.filter((row) => (enteredScore(row, values, hasParts).marks ?? 0) > max)
  const cell = hasParts ? 'externalMarks' : 'marks'
  return Object.fromEntries(tooHigh.map(({ enrollmentId }) => [`${enrollmentId}.${cell}`, `Total above ${max}`]))
}
