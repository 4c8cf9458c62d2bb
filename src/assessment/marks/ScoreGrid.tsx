import { EntryGrid } from '../../shell/form/EntryGrid.tsx'
import type { FormOf } from '../../shell/form/useForm.ts'
import { enteredScore, type ScoreRow, type ScoreValues } from './scoreEntry.ts'

interface ScoreGridProps<Values extends ScoreValues> {
  form: FormOf<Values>
  rows: readonly ScoreRow[]
}

/** The scores of a sheet, to be typed in. */
export function ScoreGrid<Values extends ScoreValues>({ form, rows }: ScoreGridProps<Values>) {
  const part = { max: form.values.maxMarks ?? undefined, decimals: 2 }
  return (
    <EntryGrid
      label="Scores"
      form={form}
      rows={rows}
      rowKey={({ enrollmentId }) => enrollmentId}
      rowNumber={({ rollNo }) => rollNo}
      rowName={({ name }) => name}
      rowHead="Student"
      columns={[
        { name: 'internal', head: 'Internal', ...part },
        { name: 'external', head: 'External', ...part },
        { head: 'Total', cell: (row) => enteredScore(row, form.values).marks ?? '—' },
      ]}
    />
  )
}
