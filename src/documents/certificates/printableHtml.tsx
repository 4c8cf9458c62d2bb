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

const isUpright = ({ slides }: CertificatePage) => slides?.every(({ widthEmu, heightEmu }) => heightEmu > widthEmu)

/** A document that prints one sheet for each certificate, on any device and without this application. */
export const buildPrintableCertificatesHtml = ({ title, pages, isPreview }: PrintableCertificates) =>
  `<!doctype html>
<html lang="en">
<head>
<meta charset="utf-8">
<title>${escapeXml(title)}</title>
<style>
${styles}@page { size: ${pages.every(isUpright) ? 'portrait' : 'landscape'}; margin: 0 }
</style>
</head>
<body>
${markupOf(<CertificatePages pages={pages} isPreview={isPreview} />)}
</body>
</html>
`
