import { useEffect, useState } from 'react'
import type { CertificatePage } from './CertificatePages.tsx'
import type { CertificateTemplate } from './catalogue.ts'
import { drawCertificate, type IssueRow } from './issue.ts'

/** Null until it is there. The one before stays while the next is drawn, unless it is somebody else's. */
export function useDrawing(template: CertificateTemplate, row: IssueRow) {
  const [drawn, setDrawn] = useState<{ studentId: string; page: CertificatePage } | null>(null)
  // Each change of a page makes new rows; what they say is as before.
  const said = JSON.stringify(row)
  useEffect(() => {
    let isCurrent = true
    const wanted = JSON.parse(said) as IssueRow
    void drawCertificate(template, wanted)
      .catch(() => ({ ...wanted, slides: null, templateName: template.name }))
      .then((page) => isCurrent && setDrawn({ studentId: wanted.studentId, page }))
    return () => {
      isCurrent = false
    }
  }, [template, said])
  return drawn?.studentId === row.studentId ? drawn.page : null
}
