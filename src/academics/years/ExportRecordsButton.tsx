import { FileDown } from 'lucide-react'
import { useRoutePermission } from '../../core/access/permissions.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { createReportJob, downloadReportJob } from '../../data/dashboards/reportJobs.ts'
import { downloadBlobToDevice } from '../../shell/download.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'

/**
 * Downloads the records of a year. The service creates the file and logs who exported it, which requires write access
 * to reports.
 */
export function ExportRecordsButton({ academicYearId }: { academicYearId: Uuid | undefined }) {
  const { activeInstituteId: instituteId } = useInstituteContext()
  const { busy, write } = useWrite('reports')
  const mayExport = useRoutePermission(useAuth().user, '/reports') === 'full'

  async function save() {
    const job = await createReportJob({
      instituteId: instituteId!,
      reportId: 'academic-year-records',
      academicYearId,
    })
    if (job.status !== 'ready') throw new Error(job.errorMessage ?? '')
    const { blob, fileName } = await downloadReportJob(job.id)
    return downloadBlobToDevice(fileName, blob).filename
  }

  if (!mayExport) return null
  return (
    <Button
      type="button"
      disabled={!instituteId || !academicYearId}
      loading={busy}
      onClick={() =>
        void write(save, {
          done: (fileName) => `Saved audited CSV · ${fileName}`,
          failed: 'Server export failed',
        })
      }
    >
      <FileDown aria-hidden="true" /> CSV (server)
    </Button>
  )
}
