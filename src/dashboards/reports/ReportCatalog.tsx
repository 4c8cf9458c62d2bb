import { FileDown, SearchX } from 'lucide-react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import type { ReportCatalogItem, ReportJob } from '../../data/dashboards/reports.ts'
import type { FormFields } from '../../shell/form/useFormValues.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { SegmentedControl } from '../../shell/kit/fields/SegmentedControl.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ToolbarMeta } from '../../shell/kit/filters/ToolbarMeta.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { ListSkeleton } from '../../shell/kit/lists/ListSkeleton.tsx'
import type { ListRows } from '../../shell/kit/lists/listRows.ts'
import { useWriteGuard } from '../../shell/writes/writeGuard.tsx'
import { ReportRow } from './ReportRow.tsx'
import {
  type ExportScope,
  filterReportsByCategory,
  filterReportsByModule,
  isJobOpen,
  latestJobByReport,
  reportModules,
} from './reportRules.ts'
import { useReportExport } from './useReportExport.ts'

interface ReportCatalogProps {
  instituteId: Uuid | null
  reports: ListRows<ReportCatalogItem>
  /** The institute's exports. Null if they could not be loaded. */
  jobs: ReportJob[] | null
  scope: FormFields<ExportScope>
  filters: { category: string; module: string }
  onModule: (module: string) => void
}

const TEXTS = {
  loading: 'Loading report catalog…',
  needsInstitute: 'Select an institute to load reports.',
  forbidden: 'Access denied.',
  error: 'Failed to load reports.',
  empty: 'No reports in catalog.',
}

export function ReportCatalog({ instituteId, reports, jobs, scope, filters, onModule }: ReportCatalogProps) {
  const { start, isBusy, busyWith } = useReportExport(instituteId, scope)
  const { isReadOnly } = useWriteGuard()
  const latest = latestJobByReport(jobs ?? [])
  const shown = filterReportsByModule(filterReportsByCategory(reports.items, filters.category), filters.module)
  const written = reports.items.filter(({ generationSupported }) => generationSupported)

  const exportButton = (report: ReportCatalogItem) => {
    const job = latest.get(report.id)
    const isWaiting = job !== undefined && isJobOpen(job)
    return (
      <Button
        type="button"
        loading={busyWith === report.id}
        disabled={!jobs || !report.generationSupported || isBusy || isWaiting}
        onClick={() => void start(report)}
      >
        {busyWith !== report.id && <FileDown aria-hidden="true" />} Export CSV
      </Button>
    )
  }

  return (
    <Card>
      <CardHeader
        title="Report catalog"
        hint={
          reports.status === 'loading'
            ? '…'
            : reports.items.length > 0 && `${written.length} of ${reports.items.length} reports have CSV generators`
        }
        action={<Badge>Live data</Badge>}
      />
      {(reports.status === 'loading' || reports.items.length > 0) && (
        <PageToolbar>
          <SegmentedControl
            label="Module"
            className="tv-grow"
            value={filters.module}
            options={[
              { value: 'all', label: 'All' },
              ...reportModules(reports.items).map((module) => ({ value: module, label: module })),
            ]}
            onChange={onModule}
          />
          <ToolbarMeta role="status">
            {reports.status === 'loading' ? '… reports' : counted(shown.length, 'report')}
          </ToolbarMeta>
        </PageToolbar>
      )}
      <ListPanel
        list={reports}
        things="reports"
        texts={TEXTS}
        skeleton={<ListSkeleton label={TEXTS.loading} rowHeight={56} />}
      >
        {() =>
          shown.length === 0 ? (
            <EmptyState icon={<SearchX />} title="No reports found" hint="Try another category or module." />
          ) : (
            <ul aria-label="Reports">
              {shown.map((report) => (
                <ReportRow
                  key={report.id}
                  report={report}
                  job={latest.get(report.id)}
                  exportButton={instituteId && !isReadOnly && exportButton(report)}
                />
              ))}
            </ul>
          )
        }
      </ListPanel>
    </Card>
  )
}
