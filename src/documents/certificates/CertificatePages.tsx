import { CertificateSlideView } from './CertificateSlideView.tsx'
import type { CertificateFieldRow } from './fieldRows.ts'
import type { CertificateSlide } from './slides.ts'

export interface CertificatePage {
  /** Null if the design's slides cannot be drawn. */
  slides: CertificateSlide[] | null
  templateName: string
  studentName: string
  fields: readonly CertificateFieldRow[]
}

/** One filled certificate: its slides or, if they cannot be drawn, its values on a plain card. */
export function CertificateBody({ slides, templateName, studentName, fields }: CertificatePage) {
  if (slides) return slides.map((slide, index) => <CertificateSlideView key={index} slide={slide} />)
  const filled = fields.filter(({ missing }) => !missing)
  return (
    <div className="tv-cert-fallback">
      <p className="kicker">{templateName}</p>
      <h1>{studentName}</h1>
      {filled.map(({ targetId, displayName, value }) => (
        <p key={targetId} className="field">
          <span>{displayName}</span>
          <strong>{value}</strong>
        </p>
      ))}
      {filled.length === 0 && <p>No filled values</p>}
    </div>
  )
}

/** One printed page per certificate. */
export const CertificatePages = ({ pages }: { pages: readonly CertificatePage[] }) =>
  pages.map((page, index) => (
    <section key={index} className="page">
      <CertificateBody {...page} />
    </section>
  ))
