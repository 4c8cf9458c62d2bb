/*
 * Turns the sample designs into published certificate templates. For each design, the artwork
 * becomes a PNG, the PNG and the texts become a one-slide file, and that file travels inside the
 * template as a data URL. The list is kept as one promise, which later calls share.
 */
import type { CertificateTemplate } from '../../src/documents/certificates/catalogue.ts'
import { PPTX_MIME_TYPE } from '../../src/documents/certificates/templateFile.ts'
import { DESIGNS, type Design } from './designs.ts'
import { drawPng } from './png.ts'
import { writeSlideFile } from './slideFile.ts'

function toDataUrl(bytes: Uint8Array) {
  let text = ''
  // `btoa` takes characters up to code 255, so each byte becomes one character first.
  for (const byte of bytes) text += String.fromCharCode(byte)
  return `data:${PPTX_MIME_TYPE};base64,${btoa(text)}`
}

async function toTemplate(design: Design): Promise<CertificateTemplate> {
  const { id, name, categoryId, description, artwork, texts } = design
  const { width, height } = artwork
  const file = writeSlideFile({ width, height, picture: await drawPng(artwork), texts })
  // Targets and mappings share these ids. Boxes count from 1, and texts without a field count too.
  const boxes = texts.map((text, index) => ({ ...text, id: `slide-1-box-${index + 1}` }))
  const publishedAt = '2026-01-20T09:00:00.000Z'
  return {
    id: `${id}-1`,
    familyId: id,
    name,
    categoryId,
    description,
    version: 1,
    status: 'published',
    createdAt: publishedAt,
    updatedAt: publishedAt,
    publishedAt,
    file: { fileName: `${id}.pptx`, format: 'pptx', sizeBytes: file.length, dataUrl: toDataUrl(file) },
    targets: boxes.map((box) => ({ id: box.id, name: box.name, previewText: box.text })),
    mappings: boxes.flatMap((box) =>
      box.field
        ? { targetId: box.id, displayName: box.name, dataFieldId: box.field, required: box.required ?? false }
        : [],
    ),
  }
}

let templates: Promise<CertificateTemplate[]> | undefined

/** Certificate templates that the platform's console would store in the browser. Drawn on the first request. */
export function sampleTemplates(): Promise<CertificateTemplate[]> {
  // Set before anything is awaited, so requests that overlap share one run of drawing.
  templates ??= Promise.all(DESIGNS.map(async (design) => toTemplate(design())))
  return templates
}
