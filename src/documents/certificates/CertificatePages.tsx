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

interface CertificateBodyProps extends CertificatePage {
  /** Marks a certificate that is not issued, so that nobody takes its paper for a valid one. */
  isPreview?: boolean
}

/** One filled certificate: its slides or, if they cannot be drawn, its values on a plain card. */
export function CertificateBody({ slides, templateName, studentName, fields, isPreview }: CertificateBodyProps) {
  const mark = isPreview && <PreviewMark />
  if (slides) {
    return slides.map((slide, index) => (
      <CertificateSlideView key={index} slide={slide}>
        {mark}
      </CertificateSlideView>
    ))
  }
  const filled = fields.filter(({ missing }) => !missing)
  return (
    <div className="tv-cert-fallback" style={{ position: 'relative' }}>
      <p className="kicker">{templateName}</p>
      <h1>{studentName}</h1>
      {filled.map(({ targetId, displayName, value }) => (
        <p key={targetId} className="field">
          <span>{displayName}</span>
          <strong>{value}</strong>
        </p>
      ))}
      {filled.length === 0 && <p>No filled values</p>}
      {mark}
    </div>
  )
}

/** One printed page per certificate. */
export const CertificatePages = ({ pages, isPreview }: { pages: readonly CertificatePage[]; isPreview: boolean }) =>
  pages.map((page, index) => (
    <section key={index} className="page">
      <CertificateBody {...page} isPreview={isPreview} />
    </section>
  ))

/** A picture, because its text grows with the certificate and is printed without background graphics too. */
const PreviewMark = () => (
  <svg viewBox="0 0 100 60" style={{ position: 'absolute', inset: 0, width: '100%', height: '100%' }}>
    <text
      x="50"
      y="30"
      transform="rotate(-22 50 30)"
      textAnchor="middle"
      dominantBaseline="central"
      fontFamily="sans-serif"
      fontSize="20"
      fontWeight="bold"
      fill="#b91c1c"
      fillOpacity="0.3"
    >
      Preview
    </text>
  </svg>
)
