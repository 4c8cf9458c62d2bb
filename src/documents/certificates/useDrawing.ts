import { useEffect, useState } from 'react'
import type { CertificatePage } from './CertificatePages.tsx'
import type { CertificateTemplate } from './catalogue.ts'
import { drawCertificate, type IssueRow } from './issue.ts'

/**
 * Renders a certificate in the background. Until the new page is ready, returns the previous one of the same student,
 * otherwise null.
 */
export function useDrawing(template: CertificateTemplate, row: IssueRow) {
  const [drawn, setDrawn] = useState<{ studentId: string; page: CertificatePage } | null>(null)
  // Rows are new objects on every render, so compare their content.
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
