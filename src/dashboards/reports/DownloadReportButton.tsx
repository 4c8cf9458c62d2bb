import { Download } from 'lucide-react'
import { useState } from 'react'
import { downloadReportJob } from '../../data/reportJobs.ts'
import type { ReportJob } from '../../data/reports.ts'
import { downloadBlobToDevice } from '../../shell/download.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { useFailureToast } from '../../shell/toast/useFailureToast.ts'
import { useToast } from '../../shell/toast/useToast.ts'

/** Changes nothing, so that whoever may only read can use it as well. */
export function DownloadReportButton({ job }: { job: ReportJob }) {
  const toast = useToast()
  const toastFailure = useFailureToast()
  const [busy, setBusy] = useState(false)

  async function download() {
    setBusy(true)
    try {
      const { blob, fileName } = await downloadReportJob(job.id)
      const { filename } = downloadBlobToDevice(job.fileName || fileName, blob)
      toast(`Downloaded ${filename}`, 'success')
    } catch (error) {
      toastFailure(error, 'Download failed')
    }
    setBusy(false)
  }

  return (
    <Button type="button" variant="outline" loading={busy} onClick={() => void download()}>
      {!busy && <Download aria-hidden="true" />} Download
    </Button>
  )
}
