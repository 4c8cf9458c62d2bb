import type { Ref } from 'react'
import { EntryGrid } from '../../shell/form/EntryGrid.tsx'
import type { FormOf } from '../../shell/form/useForm.ts'
import { enteredScore, type ScoreRow, type ScoreValues } from './scoreEntry.ts'

interface ScoreGridProps<Values extends ScoreValues> {
  ref?: Ref<HTMLDivElement>
  form: FormOf<Values>
  rows: readonly ScoreRow[]
  /** If the exam has no internal and external marks, totals are entered instead. */
  hasParts: boolean
}

export function ScoreGrid<Values extends ScoreValues>({ ref, form, rows, hasParts }: ScoreGridProps<Values>) {
  const limits = { max: form.values.maxMarks ?? undefined, decimals: 2 }
  return (
    <EntryGrid
      ref={ref}
      label="Scores"
      form={form}
      rows={rows}
      rowKey={({ enrollmentId }) => enrollmentId}
      rowNumber={({ rollNo }) => rollNo}
      rowName={({ name }) => name}
      rowHead="Student"
      columns={
        hasParts
          ? [
              { name: 'internalMarks', head: 'Internal', ...limits },
              { name: 'externalMarks', head: 'External', ...limits },
              { head: 'Total', cell: (row) => enteredScore(row, form.values, hasParts).marks ?? '—' },
            ]
          : [{ name: 'marks', head: 'Total', ...limits }]
      }
    />
  )
}
