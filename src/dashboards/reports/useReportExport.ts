import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { createReportJob } from '../../data/reportJobs.ts'
import type { ReportCatalogItem } from '../../data/reports.ts'
import type { FormFields } from '../../shell/form/useFormValues.ts'
import { useWrite } from '../../shell/useWrite.ts'
import type { ExportScope } from './reportRules.ts'

/** Has the service write one report at a time. */
export function useReportExport(instituteId: Uuid | null, { values, check }: FormFields<ExportScope>) {
  const { busy, write } = useWrite('reports')
  const [reportId, setReportId] = useState('')

  async function start({ id, name }: ReportCatalogItem) {
    // Half a date would be exported as the one before it.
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
      // A job that failed is there all the same.
      refreshAfterFailure: true,
    })
  }

  return { start, isBusy: busy, busyWith: busy ? reportId : null }
}
