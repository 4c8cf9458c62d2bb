import { CalendarPlus, CalendarRange } from 'lucide-react'
import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { formatShortDate } from '../../core/format/dates.ts'
import type { AcademicYearListItem } from '../../data/academics/academicYears.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { StatusBadge } from '../../shell/kit/StatusBadge.tsx'
import { useToday } from '../../shell/useClock.ts'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { useYears } from './useYears.ts'
import { YearActions } from './YearActions.tsx'
import { YearDialog } from './YearDialog.tsx'
import { YEAR_STATUS_BADGES } from './yearRules.ts'

const columns: DataColumn<AcademicYearListItem>[] = [
  { head: 'Academic year', cell: ({ label }) => <span className="tv-strong">{label}</span> },
  { head: 'Start', cell: ({ startDate }) => formatShortDate(startDate) },
  { head: 'End', cell: ({ endDate }) => formatShortDate(endDate) },
  {
    head: 'Status',
    cell: ({ status }) => <StatusBadge badges={YEAR_STATUS_BADGES} status={status} />,
    phone: 'badge',
  },
]

interface YearsCardProps {
  instituteId: Uuid | null
  onShowRecords: (year: AcademicYearListItem) => void
}

export function YearsCard({ instituteId, onShowRecords }: YearsCardProps) {
  const years = useYears()
  const [isCreating, setIsCreating] = useState(false)
  const [edited, setEdited] = useState<AcademicYearListItem | null>(null)
  const menu = (year: AcademicYearListItem) => (
    <YearActions year={year} onShowRecords={() => onShowRecords(year)} onEdit={() => setEdited(year)} />
  )
  return (
    <Card>
      <CardHeader
        title="Academic years"
        hint={`${counted(years.countText, 'year')} · today ${formatShortDate(useToday())}`}
        action={
          instituteId && (
            <WriteButton variant="primary" onClick={() => setIsCreating(true)}>
              <CalendarPlus aria-hidden="true" /> Create Academic Year
            </WriteButton>
          )
        }
      />
      <DataList
        list={years}
        things="academic years"
        columns={columns}
        onOpen={onShowRecords}
        actions={instituteId ? menu : undefined}
        empty={{
          icon: <CalendarRange />,
          title: 'No academic years found for this institute.',
          hint: 'Classes, enrollments and fees all belong to a year. Create the first one.',
        }}
      />
      {instituteId && isCreating && <YearDialog onClose={() => setIsCreating(false)} />}
      {edited && (
        <YearDialog year={years.items.find(({ id }) => id === edited.id) ?? edited} onClose={() => setEdited(null)} />
      )}
    </Card>
  )
}
