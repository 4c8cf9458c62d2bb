interface ImageInfo {
  type: 'image/jpeg' | 'image/webp'
  width: number
  height: number
}

/** Type and size as read from the bytes. Null for anything but a JPEG or WebP image. */
export function readImage(bytes: Uint8Array<ArrayBuffer>): ImageInfo | null {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
  const word = (at: number) => String.fromCharCode(...bytes.subarray(at, at + 4))
  try {
    if (view.getUint16(0) === 0xffd8) return readJpeg(view)
    if (word(0) === 'RIFF' && word(8) === 'WEBP') return readWebp(view, word(12))
  } catch (error) {
    // A truncated file: reading past its end throws a RangeError.
    if (!(error instanceof RangeError)) throw error
  }
  return null
}

function readJpeg(view: DataView): ImageInfo | null {
  let at = 2
  while (view.getUint8(at) === 0xff) {
    const marker = view.getUint8(at + 1)
    const isFrame = marker >= 0xc0 && marker <= 0xcf && ![0xc4, 0xc8, 0xcc].includes(marker)
    if (isFrame) return { type: 'image/jpeg', height: view.getUint16(at + 5), width: view.getUint16(at + 7) }
    at += 2 + view.getUint16(at + 2)
  }
  return null
}

function readWebp(view: DataView, kind: string): ImageInfo | null {
  const type = 'image/webp'
  if (kind === 'VP8 ')
    return { type, width: view.getUint16(26, true) & 0x3fff, height: view.getUint16(28, true) & 0x3fff }
  if (kind === 'VP8L') {
    const bits = view.getUint32(21, true)
    return { type, width: (bits & 0x3fff) + 1, height: ((bits >>> 14) & 0x3fff) + 1 }
  }
  if (kind === 'VP8X')
    return { type, width: (view.getUint32(24, true) & 0xffffff) + 1, height: (view.getUint32(27, true) & 0xffffff) + 1 }
  return null
}

/** Whether the bytes hold a picture that browsers show: PNG, JPEG, WebP or SVG. */
export function isPicture(bytes: Uint8Array<ArrayBuffer>): boolean {
  const start = String.fromCharCode(...bytes.subarray(0, 1000))
  return start.startsWith('\x89PNG\r\n\x1a\n') || /<svg[\s>]/i.test(start) || readImage(bytes) !== null
}
