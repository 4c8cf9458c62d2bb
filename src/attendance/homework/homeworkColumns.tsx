import { shortMoment } from '../../core/format/dateFormat.ts'
import { wordLabel } from '../../core/format/words.ts'
import type { HomeworkItem } from '../../data/homework.ts'
import type { DataColumn } from '../../shell/kit/DataTable.tsx'
import { HomeworkStatusBadge } from './HomeworkStatusBadge.tsx'

export const HOMEWORK_COLUMNS: DataColumn<HomeworkItem>[] = [
  {
    head: 'Updated',
    cell: ({ updatedAt }) => shortMoment.format(new Date(updatedAt)),
    width: '8.5rem',
    phone: 'hidden',
  },
  { head: 'Status', cell: ({ status }) => <HomeworkStatusBadge status={status} />, width: '6.5rem', phone: 'badge' },
  { head: 'Kind', cell: ({ kind }) => wordLabel(kind), width: '5.75rem', phone: 'hidden' },
  { head: 'Teacher', cell: ({ teacherName }) => teacherName, width: '7.5rem', phone: 'plain' },
  { head: 'Title', cell: ({ title }) => title, phone: 'title' },
  { head: 'Class', cell: ({ classLabel }) => classLabel, width: '7.5rem', phone: 'plain' },
  { head: 'Subject', cell: ({ subjectLabel }) => subjectLabel, width: '9.25rem', phone: 'hidden' },
  {
    head: 'Due',
    cell: ({ dueDate }) => <span className="tv-number">{dueDate}</span>,
    width: '6.25rem',
    phone: 'hidden',
  },
]
