import { CSV_MARK } from '../core/files/csv.ts'

interface DownloadRequest {
  filename: string
  text?: string
  /** Applies to `text` only. */
  mimeType?: string
  blob?: Blob
  dataUrl?: string
}

const PLAIN_TEXT = 'text/plain;charset=utf-8'
/** Delay before the blob's URL is revoked, because the browser reads it only after the click has returned. */
const REVOKE_AFTER_MS = 2000

function sanitizeDownloadFileName(name: string) {
  return (name.trim() || 'download').replace(/[\\/:*?"<>|]+/g, '_').slice(0, 180)
}

/** Saves a file created by the page. Returns the name under which it is saved. */
export function downloadToDevice({ filename, text, mimeType = PLAIN_TEXT, blob, dataUrl }: DownloadRequest) {
  const saved = { filename: sanitizeDownloadFileName(filename) }
  if (typeof document === 'undefined') return saved
  if (dataUrl) {
    clickLink(dataUrl, saved.filename)
    return saved
  }
  const content = blob ?? (text === undefined ? null : new Blob([markFor(mimeType), text], { type: mimeType }))
  if (!content) throw new Error('downloadToDevice requires text, blob, or dataUrl')
  const url = URL.createObjectURL(content)
  clickLink(url, saved.filename)
  setTimeout(() => URL.revokeObjectURL(url), REVOKE_AFTER_MS)
  return saved
}

const markFor = (mimeType: string) => (mimeType.startsWith('text/csv') ? CSV_MARK : '')

export const downloadTextToDevice = (filename: string, text: string, mimeType?: string) =>
  downloadToDevice({ filename, text, mimeType })

export const downloadBlobToDevice = (filename: string, blob: Blob) => downloadToDevice({ filename, blob })

function clickLink(href: string, filename: string) {
  const link = document.createElement('a')
  link.href = href
  link.download = filename
  link.rel = 'noopener'
  document.body.append(link)
  link.click()
  link.remove()
}
