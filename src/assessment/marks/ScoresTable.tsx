import type { MarksEntryItem, MarksScoreItem } from '../../data/assessment/marks.ts'
import { EntryGrid } from '../../shell/form/EntryGrid.tsx'
import { marksPercent, percentText } from './marksFigures.ts'

/** The read-only scores of a sheet. */
export function ScoresTable({ sheet: { maxMarks, students } }: { sheet: MarksEntryItem }) {
  const column = (head: string, valueOf: (student: MarksScoreItem) => number | null) => ({
    head,
    cell: (student: MarksScoreItem) => valueOf(student) ?? '—',
  })
  return (
    <EntryGrid
      label="Scores"
      rows={students.filter(({ isLeftOver }) => !isLeftOver)}
      rowKey={({ enrollmentId }) => enrollmentId}
      rowNumber={({ rollNo }) => rollNo}
      rowName={({ name }) => name}
      rowHead="Student"
      columns={[
        column('Internal', ({ internalMarks }) => internalMarks),
        column('External', ({ externalMarks }) => externalMarks),
        column(`Total / ${maxMarks}`, ({ marks }) => marks),
        { head: '%', cell: ({ marks }) => percentText(marksPercent(marks, maxMarks)) },
      ]}
    />
  )
}
