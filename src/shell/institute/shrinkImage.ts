/*
 * Scales an image down and encodes it as JPEG, at a lower quality if the first result is too long.
 * Failures to load or draw end in null, not in an exception.
 */
import { drawImage } from '../../core/files/compressImage.ts'

interface ShrinkLimits {
  maxEdge: number
  quality: number
  maxDataUrlChars: number
}

const LAST_QUALITY = 0.45

/** Makes an image small enough to be kept inside a settings record. Null when that cannot be done. */
export async function shrinkImageDataUrl(
  dataUrl: string,
  { maxEdge, quality, maxDataUrlChars }: ShrinkLimits,
): Promise<string | null> {
  const source = dataUrl.trim()
  // Measures the whole data URL in characters, not the bytes of the image.
  const fits = (url: string) => url.length <= maxDataUrlChars
  if (!source.startsWith('data:image/')) return null
  // A short enough SVG stays as it is; a longer one is drawn as JPEG like the rest.
  if (source.startsWith('data:image/svg+xml') && fits(source)) return source
  try {
    const image = await loadImage(source)
    // Never enlarges: 1000 × 500 with a `maxEdge` of 250 gives 0.25, so 250 × 125, while a smaller
    // image keeps scale 1.
    const scale = Math.min(1, maxEdge / Math.max(image.width, image.height))
    const canvas = drawImage(image, image.width * scale, image.height * scale, 'image/jpeg')
    return [quality, LAST_QUALITY].map((value) => canvas.toDataURL('image/jpeg', value)).find(fits) ?? null
  } catch {
    return null
  }
}

function loadImage(url: string): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const image = new Image()
    image.onload = () => resolve(image)
    image.onerror = () => reject(new Error('logo load failed'))
    image.src = url
  })
}
