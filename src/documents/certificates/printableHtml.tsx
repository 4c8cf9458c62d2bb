import type { ReactNode } from 'react'
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { escapeXml } from '../../core/format/escapeXml.ts'
import { type CertificatePage, CertificatePages } from './CertificatePages.tsx'
import styles from './printed-certificates.css?inline'

function markupOf(content: ReactNode): string {
  const box = document.createElement('div')
  const root = createRoot(box)
  flushSync(() => root.render(content))
  const { innerHTML } = box
  root.unmount()
  return innerHTML
}

interface PrintableCertificates {
  title: string
  pages: readonly CertificatePage[]
  isPreview: boolean
}

/** Width and height of an A4 sheet in millimetres. */
const PORTRAIT = [210, 297] as const
const LANDSCAPE = [297, 210] as const

const isUpright = ({ slides }: CertificatePage) => slides?.every(({ widthEmu, heightEmu }) => heightEmu > widthEmu)

/** A document that prints one sheet for each certificate, on any device and without this application. */
export function buildPrintableCertificatesHtml({ title, pages, isPreview }: PrintableCertificates) {
  const [width, height] = pages.every(isUpright) ? PORTRAIT : LANDSCAPE
  return `<!doctype html>
<html lang="en">
<head>
<meta charset="utf-8">
<title>${escapeXml(title)}</title>
<style>
${styles}@page { size: ${width}mm ${height}mm; margin: 0 }
/* Slightly short, as a rounding error would otherwise fill a second page. */
:root { --tv-sheet-height: calc(100cqw * ${height} / ${width} - 3px) }
</style>
</head>
<body>
${markupOf(<CertificatePages pages={pages} isPreview={isPreview} />)}
</body>
</html>
`
}
