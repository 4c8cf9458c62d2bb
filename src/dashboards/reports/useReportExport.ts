import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { createReportJob } from '../../data/dashboards/reportJobs.ts'
import type { ReportCatalogItem } from '../../data/dashboards/reports.ts'
import type { FormFields } from '../../shell/form/useFormValues.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import type { ExportScope } from './reportRules.ts'

/** Starts report exports, one at a time. */
export function useReportExport(instituteId: Uuid | null, { values, check }: FormFields<ExportScope>) {
  const { busy, write } = useWrite('reports')
  const [reportId, setReportId] = useState('')

  async function start({ id, name }: ReportCatalogItem) {
    // `check` also refuses an incomplete date. Such a date is not in `values`, so the export would use the previous
    // one.
    if (!instituteId || !check()) return
    setReportId(id)
    const send = async () => {
      const job = await createReportJob({ instituteId, reportId: id, ...values })
      if (job.status === 'failed') throw new Error(job.errorMessage || `Report failed · ${name}`)
      return job
    }
    await write(send, {
      done: ({ status }) => `${status === 'ready' ? 'Report ready' : 'Queued'} · ${name}`,
      failed: 'Failed to queue export',
      // Reload the list of exports even after a failure, because it also contains failed ones.
      refreshAfterFailure: true,
    })
  }

  return { start, isBusy: busy, busyWith: busy ? reportId : null }
}
