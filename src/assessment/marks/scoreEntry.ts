import type { Uuid } from '../../core/api/wireTypes.ts'
import type { MarksScoreItem } from '../../data/marks.ts'
import type { Entries } from '../../shell/form/EntryGrid.tsx'
import type { ScoreInput } from './marksWrites.ts'

/** What the form of a sheet holds beside its cells. */
export type ScoreValues = Entries & { maxMarks: number | null }

/** One student of the sheet, with the scores that it has already. */
export type ScoreRow = ScoreInput & Pick<MarksScoreItem, 'rollNo' | 'name'>

const partsOf = (values: Entries, enrollmentId: Uuid) => ({
  internalMarks: values[`${enrollmentId}.internal`] ?? null,
  externalMarks: values[`${enrollmentId}.external`] ?? null,
})

export const scoreCells = (rows: readonly ScoreRow[]): Entries =>
  Object.fromEntries(
    rows.flatMap(({ enrollmentId, internalMarks, externalMarks }) => [
      [`${enrollmentId}.internal`, internalMarks],
      [`${enrollmentId}.external`, externalMarks],
    ]),
  )

const isTouched = (row: ScoreRow, { internalMarks, externalMarks }: ReturnType<typeof partsOf>) =>
  internalMarks !== row.internalMarks || externalMarks !== row.externalMarks

/** The row as it is typed. Some teachers note down totals only: such a total stays until a part is typed. */
export function enteredScore(row: ScoreRow, values: Entries): ScoreInput {
  const parts = partsOf(values, row.enrollmentId)
  const marks = isTouched(row, parts) ? sumOf(parts.internalMarks, parts.externalMarks) : row.marks
  return { enrollmentId: row.enrollmentId, marks, ...parts }
}

/** Only these are sent: a colleague may be correcting the others. */
export const changedScores = (rows: readonly ScoreRow[], values: Entries): ScoreInput[] =>
  rows.filter((row) => isTouched(row, partsOf(values, row.enrollmentId))).map((row) => enteredScore(row, values))

/** 12.3 and 45.6 are 57.9, not 57.900000000000006. */
const sumOf = (internal: number | null, external: number | null) =>
  internal === null || external === null ? null : Math.round((internal + external) * 100) / 100
