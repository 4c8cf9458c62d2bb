interface ShrinkLimits {
  maxEdge?: number
  quality?: number
  maxDataUrlChars?: number
}

const LAST_QUALITY = 0.45

/** Makes an image small enough to be kept inside a settings record. Null when that cannot be done. */
export async function shrinkImageDataUrl(
  dataUrl: string,
  { maxEdge = 96, quality = 0.62, maxDataUrlChars = 5500 }: ShrinkLimits = {},
): Promise<string | null> {
  const source = dataUrl.trim()
  const fits = (url: string) => url.length <= maxDataUrlChars
  if (!source.startsWith('data:image/')) return null
  if (source.startsWith('data:image/svg+xml') && fits(source)) return source
  try {
    const canvas = drawOnWhite(await loadImage(source), maxEdge)
    return [quality, LAST_QUALITY].map((value) => canvas.toDataURL('image/jpeg', value)).find(fits) ?? null
  } catch {
    return null
  }
}

function drawOnWhite(image: HTMLImageElement, maxEdge: number) {
  const scale = Math.min(1, maxEdge / Math.max(image.width, image.height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.max(1, Math.round(image.width * scale))
  canvas.height = Math.max(1, Math.round(image.height * scale))
  const context = canvas.getContext('2d')
  if (!context) throw new Error('no drawing surface')
  // JPEG knows no transparency: it would turn black.
  context.fillStyle = '#ffffff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(image, 0, 0, canvas.width, canvas.height)
  return canvas
}

export function loadImage(url: string): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const image = new Image()
    image.onload = () => resolve(image)
    image.onerror = () => reject(new Error('logo load failed'))
    image.src = url
  })
}
