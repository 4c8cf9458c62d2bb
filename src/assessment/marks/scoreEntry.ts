import type { MarksScoreItem } from '../../data/marks.ts'
import type { Entries } from '../../shell/form/EntryGrid.tsx'
import type { FieldErrors } from '../../shell/form/useFormValues.ts'
import { type ScoreChange, type ScoreInput, sumOf } from './marksWrites.ts'

/** What the form of a sheet holds beside its cells. */
export type ScoreValues = Entries & { maxMarks: number | null }

/** One student of the sheet, with the scores that it has already. */
export type ScoreRow = ScoreInput & Pick<MarksScoreItem, 'rollNo' | 'name'>

/** Each has a cell of its own name. */
const MARKS = ['marks', 'internalMarks', 'externalMarks'] as const

const typedMark = ({ enrollmentId }: ScoreRow, values: Entries, name: (typeof MARKS)[number]) =>
  values[`${enrollmentId}.${name}`] ?? null

export const scoreCells = (rows: readonly ScoreRow[]): Entries =>
  Object.fromEntries(rows.flatMap((row) => MARKS.map((name) => [`${row.enrollmentId}.${name}`, row[name]])))

/** The row as it is typed: the two parts or, in an exam that has none, the total. */
export function enteredScore(row: ScoreRow, values: Entries, hasParts: boolean): ScoreInput {
  const { enrollmentId, marks } = row
  const internalMarks = typedMark(row, values, 'internalMarks')
  const externalMarks = typedMark(row, values, 'externalMarks')
  if (!hasParts) return { enrollmentId, internalMarks, externalMarks, marks: typedMark(row, values, 'marks') }
  // Some teachers note down totals only. Such a total stays until a part is typed.
  const isTouched = internalMarks !== row.internalMarks || externalMarks !== row.externalMarks
  return { enrollmentId, internalMarks, externalMarks, marks: isTouched ? sumOf(internalMarks, externalMarks) : marks }
}

/** Only the cells that were typed are sent: a colleague may be typing the others, also of the same student. */
export const changedScores = (rows: readonly ScoreRow[], values: Entries): ScoreChange[] =>
  rows.flatMap((row) => {
    const typed = MARKS.filter((name) => typedMark(row, values, name) !== row[name])
    if (typed.length === 0) return []
    return {
      enrollmentId: row.enrollmentId,
      ...Object.fromEntries(typed.map((name) => [name, typedMark(row, values, name)])),
    }
  })

/** Two parts that are fine by themselves can make more than the paper gives. */
export function totalErrors(rows: readonly ScoreRow[], values: ScoreValues, hasParts: boolean): FieldErrors<Entries> {
  const max = values.maxMarks ?? Infinity
  const tooHigh = rows.filter((row) => (enteredScore(row, values, hasParts).marks ?? 0) > max)
  const cell = hasParts ? 'externalMarks' : 'marks'
  return Object.fromEntries(tooHigh.map(({ enrollmentId }) => [`${enrollmentId}.${cell}`, `Total above ${max}`]))
}
