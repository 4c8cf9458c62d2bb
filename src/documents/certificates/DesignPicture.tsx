import { CertificateBody } from './CertificatePages.tsx'
import type { CertificateTemplate } from './catalogue.ts'
import { useDrawing } from './useDrawing.ts'

const NOBODY = { studentId: '', studentName: '', fields: [] }

/** The unfilled design, shown until students are selected. */
export function DesignPicture({ template }: { template: CertificateTemplate }) {
  const page = useDrawing(template, NOBODY)
  return (
    <figure className="tv-cert-design-picture">
      <figcaption className="tv-muted">Select one or more students to populate mapped fields.</figcaption>
      {page?.slides && (
        <div aria-hidden="true" className="tv-cert-preview">
          <CertificateBody {...page} />
        </div>
      )}
    </figure>
  )
}
