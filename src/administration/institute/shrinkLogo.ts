import { shrinkImageDataUrl } from '../../shell/institute/shrinkImage.ts'

/** Shrinks a logo to the largest size shown on any screen. Returns null if it is not an image. */
export const shrinkLogo = (dataUrl: string) =>
  shrinkImageDataUrl(dataUrl, { maxEdge: 256, quality: 0.82, maxDataUrlChars: 400_000 })
