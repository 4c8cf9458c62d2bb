import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import type { MarksBucket, MarksEntryItem } from '../../data/assessment/marks.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { averageMarksPercent, percentText } from './marksFigures.ts'

const OPEN_LABELS: Record<MarksBucket, string> = { waiting: 'Details', ready: 'Review', published: 'View' }

/** Labels of sheets that the reviewer sent back to the teacher. */
const SENT_BACK: Partial<Record<MarksEntryItem['status'], string>> = { returned: 'Returned', rejected: 'Rejected' }

export const classAndSection = ({ classGrade, section }: Pick<MarksEntryItem, 'classGrade' | 'section'>) =>
  classSectionLabel(classGrade, section)

export const sheetOwner = (sheet: MarksEntryItem) =>
  `${sheet.examName} · ${sheet.teacherName} · ${classAndSection(sheet)}`

export const marksColumns = (
  bucket: MarksBucket,
  onOpen: (sheet: MarksEntryItem) => void,
): DataColumn<MarksEntryItem>[] => [
  { head: 'Teacher', cell: ({ teacherName }) => teacherName, phone: 'plain' },
  { head: 'Subject', cell: ({ subject }) => subject, phone: 'title' },
  { head: 'Class', cell: classAndSection, width: '11rem', phone: 'plain' },
  {
    head: 'Exam',
    cell: ({ examName, status }) => (
      <>
        {examName} {SENT_BACK[status] && <Badge tone="warning">{SENT_BACK[status]}</Badge>}
      </>
    ),
    phone: 'plain',
  },
  {
    head: 'Students',
    cell: ({ students }) => students.length,
    align: 'right',
    mono: true,
    width: '6.25rem',
    phone: 'hidden',
  },
  {
    head: 'Avg',
    cell: (sheet) => percentText(averageMarksPercent(sheet)),
    align: 'right',
    mono: true,
    width: '5rem',
    phone: 'badge',
  },
  {
    head: 'Open',
    buttons: true,
    cell: (sheet) => (
      <Button type="button" size="sm" onClick={() => onOpen(sheet)}>
        {OPEN_LABELS[bucket]}
      </Button>
    ),
    align: 'right',
    width: '6.75rem',
    phone: 'hidden',
  },
]
