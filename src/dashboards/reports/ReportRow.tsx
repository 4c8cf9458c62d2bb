import { FileSpreadsheet } from 'lucide-react'
import type { ReactNode } from 'react'
import { shortMoment } from '../../core/format/dateFormat.ts'
import type { ReportCatalogItem, ReportJob } from '../../data/dashboards/reports.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Spinner } from '../../shell/kit/Spinner.tsx'
import { DownloadReportButton } from './DownloadReportButton.tsx'
import { isJobOpen } from './reportRules.ts'

interface ReportRowProps {
  report: ReportCatalogItem
  /** The latest export of this report. */
  job: ReportJob | undefined
  /** Starts a new export. */
  exportButton: ReactNode
}

export function ReportRow({ report, job, exportButton }: ReportRowProps) {
  return (
    <li className="tv-report">
      <FileSpreadsheet aria-hidden="true" className="tv-report__icon" />
      <div className="tv-grow">
        <div className="tv-row">
          <span className="tv-strong">{report.name}</span>
          <Badge>{report.module}</Badge>
          {!report.generationSupported && <Badge tone="warning">generator unavailable</Badge>}
        </div>
        <div role="status" className="tv-report__state">
          {job && <JobState job={job} />}
        </div>
      </div>
      <div className="tv-report__actions">
        {job?.status === 'ready' && <DownloadReportButton job={job} />}
        {exportButton}
      </div>
    </li>
  )
}

function JobState({ job }: { job: ReportJob }) {
  if (isJobOpen(job)) {
    return (
      <span className="tv-row">
        <Spinner /> Processing…
      </span>
    )
  }
  if (job.status === 'failed') {
    const reason = job.errorMessage || 'Export failed'
    return (
      <span className="tv-danger-text" title={reason}>
        {reason}
      </span>
    )
  }
  return job.completedAt && `as of ${shortMoment(job.completedAt)}`
}
