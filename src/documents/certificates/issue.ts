import type { Uuid } from '../../core/api/wireTypes.ts'
import { loadAdminSession } from '../../core/auth/session.ts'
import { isFailedResult } from '../../core/query/result.ts'
import { loadIssuedCertificates } from '../../data/documents/certificates.ts'
import { announce } from '../../data/notificationTemplates/announce.ts'
import { downloadBlobToDevice, downloadTextToDevice } from '../../shell/download.ts'
import type { CertificatePage } from './CertificatePages.tsx'
import type { CertificateTemplate } from './catalogue.ts'
import { applyCertificateNumber, type CertificateFieldRow, fieldValuesByTarget } from './fieldRows.ts'
import { bundleFileName, certificateFileName, distinctFileNames } from './fileNames.ts'
import { type IssuedCertificateRecord, issueCertificateRecords, updateIssuedCertificateFiles } from './numbering.ts'
import { inNumberingTurn } from './numberingTurn.ts'
import { buildPrintableCertificatesHtml } from './printableHtml.tsx'
import { buildFilledPptxFiles, buildTemplateSlides, PPTX_MIME_TYPE } from './templateFile.ts'
import { writeStoredZip } from './zip.ts'

/** A certificate to be issued. */
export interface IssueRow {
  studentId: string
  studentName: string
  admissionNumber?: string
  fields: readonly CertificateFieldRow[]
}

type Design = Pick<CertificateTemplate, 'name' | 'file'>

export const drawCertificate = async (
  { name, file }: Design,
  { studentName, fields }: IssueRow,
): Promise<CertificatePage> => ({
  slides: await buildTemplateSlides(file, fieldValuesByTarget(fields)),
  templateName: name,
  studentName,
  fields,
})

/** Saves pages to print, as they are: nothing is numbered or recorded. */
export async function exportPrintableCertificates(
  template: Design,
  rows: readonly IssueRow[],
  { isPreview }: { isPreview: boolean },
) {
  const [first] = rows
  const pages = await Promise.all(rows.map((row) => drawCertificate(template, row)))
  const html = buildPrintableCertificatesHtml({ title: `${template.name} certificates`, pages, isPreview })
  const name =
    first && rows.length === 1
      ? certificateFileName(template.name, first, 'html')
      : bundleFileName(template.name, 'html')
  return downloadTextToDevice(name, html, 'text/html;charset=utf-8').filename
}

interface Issue {
  template: CertificateTemplate
  categoryName: string
  rows: readonly IssueRow[]
  instituteId: Uuid
  /** Numbers in the service's ledger that the page has loaded. Null if neither the page nor the device knows any. */
  taken: readonly string[] | null
  /** Called as soon as the files are saved, so that recording starts before the user can close the page. */
  onSaved?: (issued: readonly IssuedCertificateRecord[]) => void
}

export interface IssueResult {
  filename: string
  kind: 'pptx' | 'zip' | 'html'
  issued: IssuedCertificateRecord[]
}

const NUMBERS_UNKNOWN =
  'Not issued: could not check which numbers are already in use. Check your connection and try again.'

/**
 * Numbers certificates and saves their files on this device. If a file cannot be saved, its number still counts as
 * used.
 */
export async function issueCertificates({
  template,
  categoryName,
  rows,
  instituteId,
  taken,
  onSaved,
}: Issue): Promise<IssueResult> {
  const session = loadAdminSession()
  // Colleagues may have issued certificates since the page was opened. If the request fails, use the numbers known so
  // far.
  const latest = await loadIssuedCertificates(instituteId)
  if (!taken && isFailedResult(latest)) throw new Error(NUMBERS_UNKNOWN)
  const records = await inNumberingTurn(() =>
    issueCertificateRecords({
      template,
      categoryName,
      issuedBy: { id: session?.userId ?? 'admin', name: session?.name ?? '' },
      rows,
      taken: [...(taken ?? []), ...latest.items.map(({ certificateNumber }) => certificateNumber)],
    }),
  )
  const numbered = rows.map((row, index) => ({
    ...row,
    fields: applyCertificateNumber(row.fields, records[index]?.certificateNumber),
  }))
  const { filename, kind, files } = await saveCertificates(template, numbered, records)
  const saved = records.map((record, index) => ({
    ...record,
    fileName: files[index] ?? filename,
    fileKind: kind === 'html' ? ('html' as const) : ('pptx' as const),
    bundleFileName: rows.length > 1 ? filename : undefined,
  }))
  onSaved?.(saved)
  await inNumberingTurn(() => updateIssuedCertificateFiles(saved))
  announce(({ notifyCertificateIssued }) => {
    for (const { id, certificateNumber, studentName } of saved) {
      notifyCertificateIssued({ certificateId: id, certificateName: template.name, studentName, certificateNumber })
    }
  })
  return { filename, kind, issued: saved }
}

/** Saves one slide file, a zip of several, or printable pages if the design cannot be filled. */
async function saveCertificates(
  template: Design,
  rows: readonly IssueRow[],
  records: readonly IssuedCertificateRecord[],
): Promise<Pick<IssueResult, 'filename' | 'kind'> & { files: string[] }> {
  const files = distinctFileNames(
    rows.map((row, index) => certificateFileName(template.name, row, 'pptx', records[index]?.certificateNumber)),
  )
  const requests = rows.map((row, index) => ({ filename: files[index]!, values: fieldValuesByTarget(row.fields) }))
  const filled = await buildFilledPptxFiles(template.file, requests)
  const [only] = files
  if (!filled || !only) {
    const filename = await exportPrintableCertificates(template, rows, { isPreview: false })
    return { kind: 'html', files: [], filename }
  }
  if (rows.length > 1) {
    const bundle = new Blob([writeStoredZip(filled)], { type: 'application/zip' })
    return { kind: 'zip', files, filename: downloadBlobToDevice(bundleFileName(template.name, 'zip'), bundle).filename }
  }
  const slides = new Blob([filled.get(only)!], { type: PPTX_MIME_TYPE })
  return { kind: 'pptx', files, filename: downloadBlobToDevice(only, slides).filename }
}
