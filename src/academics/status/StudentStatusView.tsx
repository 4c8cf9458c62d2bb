import { useMemo } from 'react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { listViewOfQuery } from '../../core/listState.ts'
import { useCatalogYearsQuery } from '../../data/academicYears.ts'
import { byId } from '../../data/byId.ts'
import { useCatalogClassesQuery } from '../../data/classes.ts'
import {
  type EnrollmentStatus,
  enrollmentDtosToListItems,
  enrollmentStatusLabel,
  useEnrollmentsListQuery,
} from '../../data/enrollments.ts'
import { AddressSearchInput } from '../../shell/AddressSearchInput.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { ListPanel } from '../../shell/kit/ListPanel.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { PageToolbar } from '../../shell/kit/PageToolbar.tsx'
import { ToolbarMeta } from '../../shell/kit/ToolbarMeta.tsx'
import { ToolbarSpacer } from '../../shell/kit/ToolbarSpacer.tsx'
import { useAddressFilters } from '../../shell/useAddressFilters.ts'
import type { YearClasses } from '../promotion/yearClasses.ts'
import { StatusFilterFields } from './StatusFilterFields.tsx'
import { StatusTable } from './StatusTable.tsx'
import { classNamer, filterByStatus, resolveScope, STATUS_FILTERS, scopeLabel } from './statusScope.ts'
import '../academics.css'

const NO_CLASSES: YearClasses = { classes: [], sections: [] }

const TEXTS = {
  loading: 'Loading enrollments…',
  needsInstitute: 'Select an institute to view student status.',
  forbidden: 'Access denied.',
  error: 'Failed to load enrollments.',
  empty: 'No enrollments for the selected filters.',
}

function StudentStatusView() {
  const institute = useInstituteContext()
  const { filters, setFilters } = useAddressFilters(STATUS_FILTERS)
  const { data: years = [] } = useCatalogYearsQuery(institute.activeInstituteId)
  const { data: catalogue = NO_CLASSES } = useCatalogClassesQuery(institute.activeInstituteId)
  const query = useEnrollmentsListQuery(institute.activeInstituteId)
  const view = listViewOfQuery(institute, query)

  const rows = useMemo(() => {
    const lookups = { sectionsById: byId(catalogue.sections), classesById: byId(catalogue.classes) }
    return enrollmentDtosToListItems(view.items, lookups)
  }, [view.items, catalogue])
  const scope = resolveScope(filters, catalogue)
  const shown = filterByStatus(rows, scope, filters)
  const countOf = (status: EnrollmentStatus) => rows.filter((row) => row.status === status).length
  const nameOf = classNamer(years)
  const statusText = filters.status === 'all' ? '' : ` · ${enrollmentStatusLabel(filters.status)}`

  return (
    <PageStack>
      <KpiGrid>
        <KpiCard label="Directory" value={rows.length} />
        <KpiCard label="Active" value={countOf('active')} />
        <KpiCard label="Graduated" value={countOf('graduated')} />
        <KpiCard label="Transferred" value={countOf('transferred')} />
      </KpiGrid>
      <Card>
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
            {shown.length} shown · {scopeLabel(scope, catalogue, nameOf)}
            {statusText}
          </ToolbarMeta>
        </PageToolbar>
        <ListPanel
          list={{
            ...view,
            items: shown,
            status: view.status === 'ready' && shown.length === 0 ? 'empty' : view.status,
          }}
          things="enrollments"
          texts={TEXTS}
          onRetry={() => void query.refetch()}
        >
          {() => (
            <div className="tv-status-rows">
              <StatusTable rows={shown} />
            </div>
          )}
        </ListPanel>
      </Card>
    </PageStack>
  )
}

export { StudentStatusView as component }
