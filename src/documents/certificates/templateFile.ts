import { rememberLast } from '../../core/storage/rememberLast.ts'
import { type CertificateSlide, drawSlides, slideParts } from './slides.ts'
import { type FieldValueMap, fillSlide } from './slideText.ts'
import { readZipEntries, writeStoredZip, type ZipEntryMap } from './zip.ts'

export const PPTX_MIME_TYPE = 'application/vnd.openxmlformats-officedocument.presentationml.presentation'

/** The slides that the console has published with a template. */
export interface CertificateTemplateFile {
  fileName: string
  format: 'pptx' | 'ppt'
  sizeBytes: number
  /** The file's content. Only a "pptx" file with content can be drawn and filled. */
  dataUrl?: string
}

function dataUrlToBytes(dataUrl: string) {
  const text = atob(dataUrl.slice(dataUrl.indexOf(',') + 1))
  return Uint8Array.from(text, (character) => character.charCodeAt(0))
}

/** Cached, because certificates for a whole class use the same file. */
const readTemplate = rememberLast((dataUrl: string) => readZipEntries(dataUrlToBytes(dataUrl)))

/**
 * Returns the files inside the slide file, or null if it cannot be opened. Its certificates are then printed without
 * the design.
 */
async function openTemplatePptx({ format, dataUrl }: CertificateTemplateFile): Promise<ZipEntryMap | null> {
  if (format !== 'pptx' || !dataUrl) return null
  try {
    return await readTemplate(dataUrl)
  } catch {
    return null
  }
}

export async function buildTemplateSlides(
  file: CertificateTemplateFile,
  values: FieldValueMap,
): Promise<CertificateSlide[] | null> {
  const entries = await openTemplatePptx(file)
  const slides = entries && drawSlides(entries, values)
  return slides?.length ? slides : null
}

interface FillRequest {
  filename: string
  values: FieldValueMap
}

/** Returns a filled copy of the slide file per request, keyed by file name. Null if the slide file cannot be opened. */
export async function buildFilledPptxFiles(file: CertificateTemplateFile, requests: readonly FillRequest[]) {
  const entries = await openTemplatePptx(file)
  if (!entries) return null
  const slides = slideParts(entries).map((part) => ({ ...part, xml: new TextDecoder().decode(entries.get(part.path)) }))
  return new Map(
    requests.map(({ filename, values }) => {
      const filled: ZipEntryMap = new Map(entries)
      for (const { path, number, xml } of slides) {
        filled.set(path, new TextEncoder().encode(fillSlide(xml, number, values)))
      }
      return [filename, writeStoredZip(filled)] as const
    }),
  )
}
