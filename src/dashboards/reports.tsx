import { Info } from 'lucide-react'
import { useId } from 'react'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { useReportsCatalogQuery } from '../data/dashboards/reports.ts'
import { useFormValues } from '../shell/form/useFormValues.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { useListRows } from '../shell/kit/lists/listRows.ts'
import { PageStack } from '../shell/kit/PageStack.tsx'
import { RefreshButton } from '../shell/refresh/RefreshButton.tsx'
import { useUtcToday } from '../shell/useClock.ts'
import { ExportFilters } from './reports/ExportFilters.tsx'
import { ReportCatalog } from './reports/ReportCatalog.tsx'
import { ReportCategories } from './reports/ReportCategories.tsx'
import { defaultExportRange, type ExportScope, exportErrors, isJobOpen } from './reports/reportRules.ts'
import './reports/reports.css'

const OPEN_JOB_POLL_MS = 2500

export const component = institutePage({ category: 'all', module: 'all' }, function ReportsPage(page) {
  const { instituteId, filters, setFilters } = page
  const scopeId = useId()
  const today = useUtcToday()
  const scope = useFormValues<ExportScope>({
    id: scopeId,
    start: { ...defaultExportRange(today), academicYearId: '' },
    rules: exportErrors,
    busy: false,
  })
  const query = useReportsCatalogQuery(instituteId, true, {
    refetchInterval: ({ state }) => state.data?.jobs.some(isJobOpen) && OPEN_JOB_POLL_MS,
  })
  const reports = useListRows(query)
  const jobsError = query.data?.jobsErrorMessage

  return (
    <AppShell
      eyebrow="Insights"
      title={MODULE_LABELS.reports}
      subtitle="Download & export only · CSV · no charts or live dashboards"
      titleActions={instituteId && <RefreshButton onRefresh={query.refetch} />}
    >
      <div className="tv-reports">
        <PageStack>
          <ExportFilters instituteId={instituteId} id={scopeId} scope={scope} />
          <ReportCategories
            chosen={filters.category}
            onChoose={(category) => setFilters({ category, module: 'all' })}
          />
        </PageStack>
        <PageStack>
          {jobsError && (
            <p role="alert" className="tv-card tv-card-body tv-danger-text">
              Job history unavailable — export may still work, but Download will not appear until jobs load. {jobsError}
            </p>
          )}
          <ReportCatalog
            instituteId={instituteId}
            reports={reports}
            jobs={jobsError ? null : (query.data?.jobs ?? [])}
            scope={scope}
            filters={filters}
            onModule={(module) => setFilters({ module })}
          />
          <p className="tv-reports__note">
            <Info aria-hidden="true" />
            Exports are live CSV snapshots from your institute database. Date range applies to attendance, audit, leave,
            events, complaints, and admissions. Academic year (when set) scopes attendance registers and published
            marks. After export, use Download beside the same report.
          </p>
        </PageStack>
      </div>
    </AppShell>
  )
})
