import { formatMegabytes } from './fileSize.ts'

interface CompressionOptions {
  maxEdge?: number
  quality?: number
  maxBytes?: number
  mimeType?: string
}

export const dataUrlType = (dataUrl: string) => /^data:([^;,]+)/.exec(dataUrl)?.[1] ?? 'application/octet-stream'

export const dataUrlContent = (dataUrl: string) =>
  Uint8Array.from(atob(dataUrl.slice(dataUrl.indexOf(',') + 1)), (char) => char.charCodeAt(0))

export function dataUrlBytes(dataUrl: string): number {
  return Math.ceil((dataUrl.length - `data:${dataUrlType(dataUrl)};base64,`.length) * 0.75)
}

/**
 * Returns the image as a data URL of at most `maxBytes`. Lowers the quality until the image fits; if that is not
 * enough, also reduces its width and height once more. Throws if the image is still too large.
 */
export async function compressImageToDataUrl(
  file: File,
  { maxEdge = 1600, quality = 0.82, maxBytes = 1024 * 1024, mimeType = 'image/jpeg' }: CompressionOptions = {},
): Promise<string> {
  const image = await loadImage(file)
  const fits = (dataUrl: string) => dataUrlBytes(dataUrl) <= maxBytes

  const firstScale = Math.min(1, maxEdge / Math.max(image.naturalWidth, image.naturalHeight))
  const first = drawImage(image, image.naturalWidth * firstScale, image.naturalHeight * firstScale, mimeType)
  const encoded = encodeWithin(first, mimeType, { from: quality, step: 0.08, until: 0.4 }, fits)
  if (fits(encoded)) return encoded

  const secondScale = Math.min(1, (maxEdge / Math.max(first.width, first.height)) * 0.75)
  const second = drawImage(image, first.width * secondScale, first.height * secondScale, mimeType)
  const smaller = encodeWithin(second, mimeType, { from: 0.7, step: 0.07, until: 0.35 }, fits)
  if (fits(smaller)) return smaller
  throw new Error(`Image must be ${formatMegabytes(maxBytes)} or smaller after compression.`)
}

async function loadImage(file: File): Promise<HTMLImageElement> {
  const url = URL.createObjectURL(file)
  try {
    const image = new Image()
    image.src = url
    await image.decode()
    return image
  } catch {
    throw new Error('Could not read image')
  } finally {
    URL.revokeObjectURL(url)
  }
}

export function drawImage(image: HTMLImageElement, width: number, height: number, mimeType: string): HTMLCanvasElement {
  const canvas = document.createElement('canvas')
  canvas.width = Math.max(1, Math.round(width))
  canvas.height = Math.max(1, Math.round(height))
  const context = canvas.getContext('2d')
  if (!context) throw new Error('Canvas unsupported')
  if (mimeType === 'image/jpeg') {
    // JPEG has no transparency: transparent parts would turn black.
    context.fillStyle = '#fff'
    context.fillRect(0, 0, canvas.width, canvas.height)
  }
  context.drawImage(image, 0, 0, canvas.width, canvas.height)
  return canvas
}

interface QualitySteps {
  from: number
  step: number
  until: number
}

function encodeWithin(
  canvas: HTMLCanvasElement,
  mimeType: string,
  { from, step, until }: QualitySteps,
  fits: (dataUrl: string) => boolean,
): string {
  let quality = from
  let dataUrl = canvas.toDataURL(mimeType, quality)
  while (!fits(dataUrl) && quality > until) {
    quality = Math.round((quality - step) * 100) / 100
    dataUrl = canvas.toDataURL(mimeType, quality)
  }
  return dataUrl
}
