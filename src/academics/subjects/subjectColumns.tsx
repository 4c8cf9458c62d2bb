import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { SubjectStatusBadge } from './SubjectStatusBadge.tsx'
import { formatSubjectGrades } from './subjectGrades.ts'
import { TeacherBadges } from './TeacherBadges.tsx'
import type { SubjectRow } from './useSubjectRows.ts'

const columnsOf = (isCollege: boolean): DataColumn<SubjectRow>[] => [
  {
    head: 'Subject',
    cell: ({ name, code }) => (
      <>
        <div className="tv-strong tv-truncate">{name}</div>
        <div className="tv-mono tv-muted tv-subject-code">{code}</div>
      </>
    ),
  },
  { head: 'Category', cell: ({ category }) => category, phone: 'plain' },
  {
    head: isCollege ? 'Years' : 'Grades',
    cell: ({ classNames }) => formatSubjectGrades(classNames, isCollege),
    width: '20%',
  },
  { head: 'Periods/wk', cell: ({ periodsPerWeek }) => periodsPerWeek, align: 'right', mono: true },
  { head: 'Teachers', cell: ({ teachers }) => <TeacherBadges teachers={teachers} />, width: '32%' },
  { head: 'Status', cell: ({ status }) => <SubjectStatusBadge status={status} />, phone: 'badge' },
]

export const SCHOOL_SUBJECT_COLUMNS = columnsOf(false)
export const COLLEGE_SUBJECT_COLUMNS = columnsOf(true)
