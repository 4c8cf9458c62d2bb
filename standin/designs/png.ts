import { zlibSync } from 'fflate'
import { crc32 } from '../../src/documents/certificates/zip.ts'

/** "#1e3a5f" */
export type Colour = `#${string}`

/** The index of an ink, and how strongly it covers a point, from 0 to 1. */
export type Stroke = readonly [ink: number, amount: number]
export type Drawing = (x: number, y: number) => Stroke

export interface Artwork {
  /** Width and height are in points. */
  width: number
  height: number
  paper: Colour
  /** At most four, because the palette has 256 colours and each ink takes 64. */
  inks: readonly Colour[]
  draw: Drawing
}

const PIXELS_PER_POINT = 2.4
const SHADES = 64
const LINES_AT_ONCE = 50

const channels = (colour: Colour) => [1, 3, 5].map((start) => Number.parseInt(colour.slice(start, start + 2), 16))

/** Each ink in all shades from the bare paper to its own colour. */
function paletteOf({ paper, inks }: Artwork): Uint8Array {
  const ground = channels(paper)
  const colours = inks.flatMap((ink) =>
    Array.from({ length: SHADES }, (_, shade) =>
      channels(ink).map((value, place) => {
        const bare = ground[place]!
        return Math.round(bare + ((value - bare) * shade) / (SHADES - 1))
      }),
    ),
  )
  return Uint8Array.from(colours.flat())
}

function chunk(name: string, data: Uint8Array): Uint8Array {
  const bytes = new Uint8Array(data.length + 12)
  const view = new DataView(bytes.buffer)
  view.setUint32(0, data.length)
  bytes.set(new TextEncoder().encode(name), 4)
  bytes.set(data, 8)
  view.setUint32(data.length + 8, crc32(bytes.subarray(4, data.length + 8)))
  return bytes
}

/**
 * Draws with a small palette, so that the file stays small. Pauses regularly, so that the stand-in can answer other
 * requests.
 */
export async function drawPng(artwork: Artwork): Promise<Uint8Array<ArrayBuffer>> {
  const [width, height] = [artwork.width, artwork.height].map((size) => Math.round(size * PIXELS_PER_POINT)) as [
    number,
    number,
  ]
  // Each line of a PNG begins with its filter type; 0 means no filter.
  const lines = new Uint8Array((width + 1) * height)
  for (let y = 0; y < height; y++) {
    if (y % LINES_AT_ONCE === 0) await new Promise((resolve) => setTimeout(resolve))
    for (let x = 0; x < width; x++) {
      const [ink, amount] = artwork.draw((x + 0.5) / PIXELS_PER_POINT, (y + 0.5) / PIXELS_PER_POINT)
      lines[y * (width + 1) + x + 1] = ink * SHADES + Math.round(Math.min(1, Math.max(0, amount)) * (SHADES - 1))
    }
  }
  const header = new Uint8Array([0, 0, 0, 0, 0, 0, 0, 0, 8, 3, 0, 0, 0])
  new DataView(header.buffer).setUint32(0, width)
  new DataView(header.buffer).setUint32(4, height)
  const pieces = [
    Uint8Array.of(137, 80, 78, 71, 13, 10, 26, 10),
    chunk('IHDR', header),
    chunk('PLTE', paletteOf(artwork)),
    chunk('IDAT', zlibSync(lines, { level: 9 })),
    chunk('IEND', new Uint8Array()),
  ]
  const file = new Uint8Array(pieces.reduce((length, piece) => length + piece.length, 0))
  let offset = 0
  for (const piece of pieces) {
    file.set(piece, offset)
    offset += piece.length
  }
  return file
}
