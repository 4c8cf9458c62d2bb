const LINE_HEIGHT = 1.15
/** Text any smaller would look lost beside the rest of the certificate. */
const SMALLEST = 0.6
const STEP = 0.05
const MEASURED_PX = 100

interface TextBoxLook {
  /** Width and height in points, like the font size. */
  width: number
  height: number
  fontSize: number
  fontFamily?: string
}

/** Shared canvas context, because a whole school needs thousands of measurements. Null where there is no canvas. */
let pen: CanvasRenderingContext2D | null | undefined

/** Factor by which to shrink the text so that it fits its box, between 0.6 and 1. */
export function shrinkToFit(text: string, { width, height, fontSize, fontFamily }: TextBoxLook): number {
  pen ??= globalThis.document?.createElement('canvas').getContext('2d')
  if (!pen) return 1
  pen.font = `${MEASURED_PX}px ${fontFamily ? `${JSON.stringify(fontFamily)}, ` : ''}serif`
  const widthOf = (word: string) => (pen?.measureText(word).width ?? 0) / MEASURED_PX
  const words = text.split(/\s+/).map(widthOf)
  const space = widthOf(' ')
  // Allow at least one line, because in some designs a box is lower than its own line of text.
  const room = Math.max(height, fontSize * LINE_HEIGHT)
  const fits = (size: number) => {
    const lines = linesOf(words, space, width / size)
    return lines !== null && lines * size * LINE_HEIGHT <= room
  }
  let scale = 1
  while (scale > SMALLEST && !fits(fontSize * scale)) scale -= STEP
  return scale
}

/** Number of lines that the words need. Null if a word is wider than a line. */
function linesOf(words: readonly number[], space: number, width: number): number | null {
  let lines = 1
  let used = 0
  for (const word of words) {
    if (word > width) return null
    const isFirst = used === 0
    if (!isFirst && used + space + word > width) {
      lines++
      used = word
    } else used += isFirst ? word : space + word
  }
  return lines
}
