import { Download } from 'lucide-react'
import type { Ref } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { getGeneratedDocumentSignedUrl } from '../../data/documents/documents.ts'
import { OPENING_LIMIT_MS, openInNewWindow } from '../../shell/links/openInNewWindow.ts'
import { TaskButton } from '../../shell/writes/TaskButton.tsx'

/** Opens the document's file, to print or save it. */
export function DownloadPaperButton({ documentId, ref }: { documentId: Uuid; ref?: Ref<HTMLButtonElement> }) {
  async function download() {
    const { signedUrl } = await getGeneratedDocumentSignedUrl(documentId, OPENING_LIMIT_MS)
    openInNewWindow(signedUrl)
  }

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
