/*
 * Defines the columns of the homework list, outside the page component so that the array stays the
 * same between renders. Three of the four stack a second fact under the main one, and `phone` sets
 * what becomes of each column on a phone.
 */
import { shortMoment } from '../core/format/dateFormat.ts'
import { formatShortDate } from '../core/format/dates.ts'
import { wordLabel } from '../core/format/words.ts'
import type { HomeworkItem } from '../data/homework.ts'
import { CellLines } from '../shell/kit/lists/CellLines.tsx'
import type { DataColumn } from '../shell/kit/lists/DataTable.tsx'
import { HomeworkStatusBadge } from './HomeworkStatusBadge.tsx'

export const HOMEWORK_COLUMNS: DataColumn<HomeworkItem>[] = [
  {
    head: 'Updated',
    // Hiding this column on a phone hides the due date with it; the homework dialog still shows
    // both dates.
    cell: ({ updatedAt, dueDate }) => (
      <CellLines more={[`Due ${formatShortDate(dueDate)}`]}>{shortMoment(updatedAt)}</CellLines>
    ),
    width: '9.25rem',
    phone: 'hidden',
  },
  { head: 'Status', cell: ({ status }) => <HomeworkStatusBadge status={status} />, width: '8rem', phone: 'badge' },
  {
    head: 'Title',
    cell: ({ title, kind, subjectLabel }) => (
      <CellLines more={[`${wordLabel(kind)} · ${subjectLabel}`]}>{title}</CellLines>
    ),
    least: 20,
    phone: 'title',
  },
  {
    head: 'Teacher',
    cell: ({ teacherName, classLabel }) => <CellLines more={[classLabel]}>{teacherName}</CellLines>,
    width: '18%',
    phone: 'plain',
  },
]
