import { Download } from 'lucide-react'
import { downloadReportJob } from '../../data/dashboards/reportJobs.ts'
import type { ReportJob } from '../../data/dashboards/reports.ts'
import { downloadBlobToDevice } from '../../shell/download.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import { TaskButton } from '../../shell/writes/TaskButton.tsx'

export function DownloadReportButton({ job }: { job: ReportJob }) {
  const toast = useToast()
  async function download() {
    const { blob, fileName } = await downloadReportJob(job.id)
    const { filename } = downloadBlobToDevice(job.fileName || fileName, blob)
    toast(`Downloaded ${filename}`, 'success')
  }
  return (
    <TaskButton variant="outline" icon={<Download aria-hidden="true" />} run={download} failed="Download failed">
      Download
    </TaskButton>
  )
}
