import { shrinkImageDataUrl } from '../../shell/institute/shrinkImage.ts'

/** As large as any screen shows it. Null for what is no picture. */
export const shrinkLogo = (dataUrl: string) =>
  shrinkImageDataUrl(dataUrl, { maxEdge: 256, quality: 0.82, maxDataUrlChars: 400_000 })
