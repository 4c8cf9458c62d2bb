import { useMemo } from 'react'
import { type AcademicYearListItem, labelWithYear, useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import {
  type EnrollmentStatus,
  enrollmentDtosToListItems,
  enrollmentStatusLabel,
  useEnrollmentsListQuery,
} from '../../data/academics/enrollments.ts'
import { type ClassDto, NO_CLASSES, useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { nameOrCode } from '../../data/entityLabel.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ToolbarMeta } from '../../shell/kit/filters/ToolbarMeta.tsx'
import { ToolbarSpacer } from '../../shell/kit/filters/ToolbarSpacer.tsx'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { AddressSearchInput } from '../../shell/search/AddressSearchInput.tsx'
import { StatusFilterFields } from './StatusFilterFields.tsx'
import { StatusList } from './StatusList.tsx'
import { filterByStatus, resolveScope, STATUS_FILTERS, type StatusRow, scopeLabel } from './statusScope.ts'
import '../roster/roster.css'

const NO_YEARS: AcademicYearListItem[] = []

export const component = institutePage(STATUS_FILTERS, function StudentStatusView(page) {
  const { instituteId, filters, setFilters } = page
  const { data: years = NO_YEARS } = useCatalogYearsQuery(instituteId)
  const { data: catalogue = NO_CLASSES } = useCatalogClassesQuery(instituteId)
  const query = useEnrollmentsListQuery(instituteId)
  const withYear = useMemo(() => labelWithYear(years), [years])
  const students = useMemo(
    () =>
      enrollmentDtosToListItems(query.data?.items ?? [], catalogue).map(
        (row): StatusRow => ({ ...row, className: withYear(row.classLabel, row.academicYearId) }),
      ),
    [query.data, catalogue, withYear],
  )

  const scope = resolveScope(filters, catalogue)
  const list = useListRows(query, () => filterByStatus(students, scope, filters))
  const nameOf = (level: ClassDto) => withYear(nameOrCode(level), level.academicYearId)
  const countOf = (status?: EnrollmentStatus) =>
    query.data && students.filter((student) => !status || student.status === status).length

  return (
    <PageStack>
      <KpiGrid>
        <KpiCard label="Directory" value={countOf()} />
        <KpiCard label="Active" value={countOf('active')} />
        <KpiCard label="Graduated" value={countOf('graduated')} />
        <KpiCard label="Transferred" value={countOf('transferred')} />
      </KpiGrid>
      <Card className="tv-student-status">
        <CardHeader title="Student status" hint="Live enrollments · update student status" />
        <StatusFilterFields filters={filters} onFilter={setFilters} catalogue={catalogue} nameOf={nameOf} />
        <PageToolbar>
          <AddressSearchInput
            placeholder="Search name, roll, class…"
            value={filters.q}
            onSearch={(q) => setFilters({ q })}
          />
          <ToolbarSpacer />
          <ToolbarMeta className="tv-academics-scope">
            {list.countText} shown · {scopeLabel(scope, catalogue, nameOf)}
            {filters.status !== 'all' && ` · ${enrollmentStatusLabel(filters.status)}`}
          </ToolbarMeta>
        </PageToolbar>
        <StatusList list={list} />
      </Card>
    </PageStack>
  )
})
