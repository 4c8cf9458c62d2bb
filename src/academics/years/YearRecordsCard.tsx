import type { Ref } from 'react'
import { counted } from '../../core/format/counted.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import {
  type EnrollmentListItem,
  enrollmentDtosToListItems,
  useEnrollmentsListQuery,
} from '../../data/academics/enrollments.ts'
import { NO_CLASSES, useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { chooseYear, placeFilters } from '../../people/enrollments/roster.ts'
import type { InstitutePageProps } from '../../shell/frame/institutePage.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { CascadingFiltersMenu } from '../../shell/kit/filters/CascadingFiltersMenu.tsx'
import { listFilters } from '../../shell/kit/filters/filterGroups.ts'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ToolbarMeta } from '../../shell/kit/filters/ToolbarMeta.tsx'
import { ToolbarSpacer } from '../../shell/kit/filters/ToolbarSpacer.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { StatusBadge } from '../../shell/kit/StatusBadge.tsx'
import { filterRoster } from '../roster/yearClasses.ts'
import { ExportRecordsButton } from './ExportRecordsButton.tsx'
import { useYears } from './useYears.ts'
import { RECORD_STATUS_BADGES } from './yearRules.ts'

/** The card's filters by URL parameter. A blank year means the active one. */
export const RECORD_FILTERS = { academicYearId: '', classId: 'all', sectionId: 'all', status: 'all' }
type RecordFilters = typeof RECORD_FILTERS

const columns: DataColumn<EnrollmentListItem>[] = [
  { head: 'Student', cell: ({ studentName }) => <span className="tv-strong">{studentName}</span> },
  { head: 'Roll No', cell: ({ rollNo }) => rollNo, mono: true, width: '12%' },
  { head: 'Class', cell: ({ classLabel }) => classLabel, width: '18%' },
  { head: 'Section', cell: ({ sectionLabel }) => sectionLabel, width: '14%' },
  {
    head: 'Status',
    cell: ({ status }) => <StatusBadge badges={RECORD_STATUS_BADGES} status={status} />,
    width: '18%',
    phone: 'badge',
  },
]

const STATUS_OPTIONS = Object.entries(RECORD_STATUS_BADGES).map(([value, { label }]) => ({ value, label }))

interface YearRecordsCardProps extends Pick<InstitutePageProps<keyof RecordFilters>, 'filters' | 'setFilters'> {
  ref: Ref<HTMLDivElement>
}

/** The enrollments of the chosen year. */
export function YearRecordsCard({ ref, filters, setFilters }: YearRecordsCardProps) {
  const { activeInstituteId } = useInstituteContext()
  const years = useYears()
  const year = chooseYear(years.items, filters.academicYearId)
  const { data: catalogue = NO_CLASSES } = useCatalogClassesQuery(activeInstituteId)
  // Load the whole year once, so that changing a filter needs no request.
  const query = useEnrollmentsListQuery(activeInstituteId, { academicYearId: year?.id }, year !== undefined)
  const records = useListRows(query, (rows) =>
    enrollmentDtosToListItems(
      filterRoster(rows, filters).filter(({ status }) => filters.status === 'all' || status === filters.status),
      catalogue,
    ),
  )

  if (years.status !== 'ready' && years.status !== 'loading') return null
  return (
    <Card ref={ref} id="academic-year-records">
      <CardHeader
        title="Select academic year to view"
        hint="Live enrollments for the selected year · filter by class, section, status"
        action={<ExportRecordsButton academicYearId={year?.id} />}
      />
      <PageToolbar>
        <Select
          aria-label="Academic year"
          className="tv-w-md"
          value={year?.id ?? ''}
          onChange={({ target }) => setFilters({ academicYearId: target.value, classId: 'all', sectionId: 'all' })}
        >
          {years.items.map(({ id, label }) => (
            <option key={id} value={id}>
              {label}
            </option>
          ))}
        </Select>
        <CascadingFiltersMenu
          groups={[
            ...placeFilters(catalogue, year?.id, filters, setFilters),
            listFilters(filters, setFilters)('status', 'Status', 'All statuses', STATUS_OPTIONS),
          ]}
        />
        <ToolbarSpacer />
        <ToolbarMeta>{counted(records.countText, 'student record')}</ToolbarMeta>
      </PageToolbar>
      <DataList
        list={records}
        things="enrollments"
        columns={columns}
        rowHeight={40}
        cardHeight={88}
        empty={{ title: 'No records for this academic year / filters.' }}
      />
    </Card>
  )
}
