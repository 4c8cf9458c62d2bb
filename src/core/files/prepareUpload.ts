import { compressImageToDataUrl, dataUrlBytes, dataUrlContent, dataUrlType } from './compressImage.ts'
import { formatMegabytes } from './fileSize.ts'

/** "image" accepts images, "homework" accepts PDFs, and "general" accepts both. */
export type UploadKind = 'image' | 'homework' | 'general'

export interface PreparedAttachment {
  fileName: string
  mimeType: string
  /** Size in bytes. */
  size: number
  dataUrl: string
}

const MEGABYTE = 1024 * 1024

const UPLOAD_LIMITS = { imageBytes: MEGABYTE, pdfBytes: MEGABYTE, homeworkBytes: 3 * MEGABYTE }

const LARGEST_READABLE_IMAGE_BYTES = 20 * MEGABYTE

const ATTACHMENT_RULES = {
  image: {
    endings: ['.jpg', '.jpeg', '.png'],
    accept: 'image/jpeg,image/jpg,image/png,.jpg,.jpeg,.png',
    hint: 'JPG or PNG · max 1 MB (auto-compressed)',
    refusal: 'Upload JPG, JPEG, or PNG only.',
    maxEdge: 1280,
  },
  homework: {
    endings: ['.pdf'],
    accept: 'application/pdf,.pdf',
    hint: 'PDF · max 3 MB',
    refusal: 'Upload a PDF only.',
    maxEdge: 1600,
  },
  general: {
    endings: ['.jpg', '.jpeg', '.png', '.pdf'],
    accept: 'image/jpeg,image/jpg,image/png,application/pdf,.jpg,.jpeg,.png,.pdf',
    hint: 'JPG, PNG, or PDF · images & PDFs max 1 MB',
    refusal: 'Upload JPG, JPEG, PNG, or PDF only.',
    maxEdge: 1600,
  },
}

const PROFILE_PHOTO_SETTINGS = {
  maxEdge: 1200,
  quality: 0.82,
  maxBytes: 800 * 1024,
  maxInputBytes: 25 * MEGABYTE,
  preferredType: 'image/webp',
  fallbackType: 'image/jpeg',
}

const PROFILE_PHOTO_TYPES = ['image/jpeg', 'image/jpg', 'image/png', 'image/webp']
const PROFILE_PHOTO_ENDINGS = ['.jpg', '.jpeg', '.png', '.webp']

export const attachmentAcceptTypes = (kind: UploadKind) => ATTACHMENT_RULES[kind].accept
export const attachmentHintText = (kind: UploadKind) => ATTACHMENT_RULES[kind].hint

const endsWithOneOf = ({ name }: File, endings: string[]) =>
  endings.some((ending) => name.trim().toLowerCase().endsWith(ending))

const isPdf = (file: File) => file.type === 'application/pdf' || endsWithOneOf(file, ['.pdf'])

const stemOf = (name: string) => name.replace(/\.[^.]*$/, '')

/**
 * Checks a chosen file and returns it as a data URL for a JSON body. Compresses images, and throws if a PDF is too
 * large.
 */
export async function prepareAttachment(file: File, kind: UploadKind): Promise<PreparedAttachment> {
  const { endings, refusal, maxEdge } = ATTACHMENT_RULES[kind]
  if (!endsWithOneOf(file, endings)) throw new Error(refusal)
  const { homeworkBytes, pdfBytes, imageBytes } = UPLOAD_LIMITS
  const maxBytes = kind === 'homework' ? homeworkBytes : isPdf(file) ? pdfBytes : imageBytes

  if (isPdf(file)) {
    if (file.size > maxBytes) throw new Error(`PDF must be ${formatMegabytes(maxBytes)} or smaller.`)
    const dataUrl = await readAsDataUrl(file)
    return { fileName: file.name, mimeType: file.type || 'application/pdf', size: file.size, dataUrl }
  }
  if (file.size > LARGEST_READABLE_IMAGE_BYTES) throw new Error('Image is too large to process.')
  const dataUrl = await compressImageToDataUrl(file, { maxEdge, maxBytes })
  return {
    fileName: `${stemOf(file.name) || 'image'}.jpg`,
    mimeType: 'image/jpeg',
    size: dataUrlBytes(dataUrl),
    dataUrl,
  }
}

export function readAsDataUrl(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.onerror = () => reject(new Error('Could not read file'))
    reader.readAsDataURL(file)
  })
}

/** Checks a chosen photo and makes it a small image file for a multipart upload. */
export async function prepareProfilePhotoFile(file: File): Promise<File> {
  const { maxEdge, quality, maxBytes, maxInputBytes, preferredType, fallbackType } = PROFILE_PHOTO_SETTINGS
  if (!PROFILE_PHOTO_TYPES.includes(file.type) && !endsWithOneOf(file, PROFILE_PHOTO_ENDINGS)) {
    throw new Error('Use JPEG, PNG, or WebP for profile photos.')
  }
  if (file.size === 0) throw new Error('File is empty')
  if (file.size > maxInputBytes) throw new Error('Image is too large to process (max 25 MB).')

  const encodeAs = (mimeType: string) => compressImageToDataUrl(file, { maxEdge, quality, maxBytes, mimeType })
  const dataUrl = canEncodeWebp()
    ? await encodeAs(preferredType).catch(() => encodeAs(fallbackType))
    : await encodeAs(fallbackType)
  return toFile(dataUrl, file.name.trim())
}

/** Whether the browser can encode WebP. If it cannot, `toDataURL` silently returns a PNG. */
function canEncodeWebp(): boolean {
  const canvas = document.createElement('canvas')
  canvas.width = 1
  canvas.height = 1
  return canvas.toDataURL('image/webp').startsWith('data:image/webp')
}

function toFile(dataUrl: string, pickedName: string): File {
  const type = dataUrlType(dataUrl)
  const ending = type === 'image/webp' ? '.webp' : '.jpg'
  return new File([dataUrlContent(dataUrl)], `${stemOf(pickedName) || 'photo'}${ending}`, { type })
}
