import { Download } from 'lucide-react'
import type { Ref } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { getGeneratedDocumentSignedUrl } from '../../data/documents/documents.ts'
import { openFile } from '../../shell/links/openInNewWindow.ts'
import { TaskButton } from '../../shell/writes/TaskButton.tsx'

/** Opens the document's file, to print or save it. */
export function DownloadPaperButton({ documentId, ref }: { documentId: Uuid; ref?: Ref<HTMLButtonElement> }) {
  const download = () => openFile(async () => (await getGeneratedDocumentSignedUrl(documentId)).signedUrl)

  return (
    <TaskButton
      ref={ref}
      variant="outline"
      icon={<Download aria-hidden="true" />}
      run={download}
      failed="Download unavailable"
    >
      Download
    </TaskButton>
  )
}
