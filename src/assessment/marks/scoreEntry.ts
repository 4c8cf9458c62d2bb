import type { MarksScoreItem } from '../../data/marks.ts'
import type { Entries } from '../../shell/form/EntryGrid.tsx'
import type { ScoreInput } from './marksWrites.ts'

/** What the form of a sheet holds beside its cells. */
export type ScoreValues = Entries & { maxMarks: number | null }

/** One student of the sheet, with the scores that it has already. */
export type ScoreRow = ScoreInput & Pick<MarksScoreItem, 'rollNo' | 'name'>

export const scoreCells = (rows: readonly ScoreRow[]): Entries =>
  Object.fromEntries(
    rows.flatMap(({ enrollmentId, marks, internalMarks, externalMarks }) => [
      [`${enrollmentId}.total`, marks],
      [`${enrollmentId}.internal`, internalMarks],
      [`${enrollmentId}.external`, externalMarks],
    ]),
  )

/** The row as it is typed: the two parts or, in an exam that has none, the total. */
export function enteredScore(row: ScoreRow, values: Entries, hasParts: boolean): ScoreInput {
  const { enrollmentId } = row
  const typed = (name: string) => values[`${enrollmentId}.${name}`] ?? null
  if (!hasParts) return { ...scoreOf(row), marks: typed('total') }
  const parts = { enrollmentId, internalMarks: typed('internal'), externalMarks: typed('external') }
  // Some teachers note down totals only. Such a total stays until a part is typed.
  const isTouched = parts.internalMarks !== row.internalMarks || parts.externalMarks !== row.externalMarks
  return { ...parts, marks: isTouched ? sumOf(parts.internalMarks, parts.externalMarks) : row.marks }
}

/** Only these are sent: a colleague may be correcting the others. */
export const changedScores = (rows: readonly ScoreRow[], values: Entries, hasParts: boolean): ScoreInput[] =>
  rows.flatMap((row) => {
    const score = enteredScore(row, values, hasParts)
    const isChanged = (['marks', 'internalMarks', 'externalMarks'] as const).some((name) => score[name] !== row[name])
    return isChanged ? [score] : []
  })

const scoreOf = ({ enrollmentId, marks, internalMarks, externalMarks }: ScoreInput): ScoreInput => ({
  enrollmentId,
  marks,
  internalMarks,
  externalMarks,
})

/** 12.3 and 45.6 are 57.9, not 57.900000000000006. */
const sumOf = (internal: number | null, external: number | null) =>
  internal === null || external === null ? null : Math.round((internal + external) * 100) / 100
