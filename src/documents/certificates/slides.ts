import { attributeOf, elementsOf, type FieldValueMap, isOneLine, textScale, walkSlideTextBoxes } from './slideText.ts'
import type { ZipEntryMap } from './zip.ts'

const DEFAULT_WIDTH_EMU = 12_192_000
const DEFAULT_HEIGHT_EMU = 6_858_000
const DEFAULT_FONT_PT = 18
const SMALLEST_FONT_PT = 8

/** Position and size in percent of the slide's size. */
interface SlidePlace {
  xPct: number
  yPct: number
  wPct: number
  hPct: number
}

export interface SlidePicture extends SlidePlace {
  dataUrl: string
}

export interface SlideText extends SlidePlace {
  targetId: string
  text: string
  fontSizePt: number
  align: 'left' | 'center' | 'right'
  valign: 'top' | 'middle' | 'bottom'
  color: string
  fontFamily?: string
  /** Whether the text never wraps. Set only for filled text, because the design's own text may have several lines. */
  isOneLine?: boolean
}

/** Everything on a slide that a page can render. */
export interface CertificateSlide {
  /** In English Metric Units, 914,400 to the inch. */
  widthEmu: number
  heightEmu: number
  background: string
  /** Drawn below the texts. */
  pictures: SlidePicture[]
  texts: SlideText[]
}

interface SlidePart {
  path: string
  number: number
}

export function slideParts(entries: ZipEntryMap): SlidePart[] {
  return [...entries.keys()]
    .filter((path) => path.startsWith('ppt/slides/slide') && path.endsWith('.xml'))
    .map((path) => ({ path, number: Number(/slide(\d+)\.xml$/i.exec(path)?.[1] ?? 1) }))
    .toSorted((one, other) => one.number - other.number)
}

const textOf = (entries: ZipEntryMap, path: string) => new TextDecoder().decode(entries.get(path))

/** The slides with these values in their boxes. */
export function drawSlides(entries: ZipEntryMap, values: FieldValueMap): CertificateSlide[] {
  const presentation = textOf(entries, 'ppt/presentation.xml')
  const size = {
    widthEmu: Number(attributeOf(presentation, 'p:sldSz', 'cx')) || DEFAULT_WIDTH_EMU,
    heightEmu: Number(attributeOf(presentation, 'p:sldSz', 'cy')) || DEFAULT_HEIGHT_EMU,
  }
  return slideParts(entries).map(({ path, number }) => {
    const xml = textOf(entries, path)
    const pictureIn = pictureReader(entries, path)
    const [ground = ''] = elementsOf(xml, 'p:bg')
    const behind = pictureIn(ground)
    const pictures = elementsOf(xml, 'p:pic').flatMap((picture) => {
      const place = placeOf(picture, size)
      const dataUrl = place && pictureIn(picture)
      return dataUrl ? [{ ...place, dataUrl }] : []
    })
    return {
      ...size,
      background: colorOf(ground) ?? '#ffffff',
      pictures: behind ? [{ xPct: 0, yPct: 0, wPct: 100, hPct: 100, dataUrl: behind }, ...pictures] : pictures,
      texts: textsOf(xml, number, size, values),
    }
  })
}

function textsOf(xml: string, slide: number, size: SlideSize, values: FieldValueMap): SlideText[] {
  const texts: SlideText[] = []
  walkSlideTextBoxes(xml, slide, ({ id, shapeXml, previewText }) => {
    const place = placeOf(shapeXml, size)
    const value = values.get(id)?.trim()
    const look = lookOf(shapeXml, value ? textScale(shapeXml, value) : 1)
    const text = value === undefined ? { text: previewText } : { text: value, isOneLine: isOneLine(shapeXml) }
    if (place) texts.push({ ...place, ...look, targetId: id, ...text })
    return shapeXml
  })
  return texts
}

const ALIGNMENTS: Record<string, SlideText['align']> = { ctr: 'center', r: 'right' }
const ANCHORS: Record<string, SlideText['valign']> = { ctr: 'middle', b: 'bottom' }

function lookOf(shape: string, scale: number) {
  const size = Number(attributeOf(shape, 'a:rPr', 'sz'))
  return {
    fontSizePt: size ? Math.max(SMALLEST_FONT_PT, (size * scale) / 100) : DEFAULT_FONT_PT,
    align: ALIGNMENTS[attributeOf(shape, 'a:pPr', 'algn') ?? ''] ?? 'left',
    valign: ANCHORS[attributeOf(shape, 'a:bodyPr', 'anchor') ?? ''] ?? 'top',
    color: colorOf(shape) ?? '#111111',
    fontFamily: attributeOf(shape, 'a:latin', 'typeface'),
  } as const
}

/** Reads an explicit colour. Theme colours are not supported. */
function colorOf(xml: string): string | undefined {
  const value = attributeOf(xml, 'a:srgbClr', 'val')
  return value !== undefined && /^[\da-f]{6}$/i.test(value) ? `#${value}` : undefined
}

type SlideSize = Pick<CertificateSlide, 'widthEmu' | 'heightEmu'>

/** Reads the position and size of a slide element. Null if the element has no size. */
function placeOf(xml: string, { widthEmu, heightEmu }: SlideSize): SlidePlace | null {
  const [frame = xml] = elementsOf(xml, 'a:xfrm')
  const read = (tag: string, attribute: string) => Number(attributeOf(frame, tag, attribute)) || 0
  const [width, height] = [read('a:ext', 'cx'), read('a:ext', 'cy')]
  if (width <= 0 || height <= 0) return null
  return {
    xPct: (read('a:off', 'x') / widthEmu) * 100,
    yPct: (read('a:off', 'y') / heightEmu) * 100,
    wPct: (width / widthEmu) * 100,
    hPct: (height / heightEmu) * 100,
  }
}

const IMAGE_TYPES: Record<string, string> = {
  png: 'image/png',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  gif: 'image/gif',
  webp: 'image/webp',
  svg: 'image/svg+xml',
}

/** Returns a function that reads the picture of a slide element, using the slide's relationships file. */
function pictureReader(entries: ZipEntryMap, slidePath: string) {
  const list = textOf(entries, `${slidePath.replace('ppt/slides/', 'ppt/slides/_rels/')}.rels`)
  const targets = new Map(
    (list.match(/<Relationship\s[^>]*>/g) ?? []).map((tag) => [
      attributeOf(tag, 'Relationship', 'Id'),
      attributeOf(tag, 'Relationship', 'Target'),
    ]),
  )
  return (xml: string): string | null => {
    const target = targets.get(attributeOf(xml, 'a:blip', 'r:embed') ?? attributeOf(xml, 'a:blip', 'embed'))
    if (!target) return null
    const path = new URL(target.replaceAll('\\', '/'), 'file:///ppt/slides/').pathname.slice(1)
    const bytes = entries.get(decodeURIComponent(path))
    const type = IMAGE_TYPES[path.slice(path.lastIndexOf('.') + 1).toLowerCase()]
    return bytes && type ? `data:${type};base64,${toBase64(bytes)}` : null
  }
}

const CHUNK = 32_768

/** Converts in chunks, because a whole photo exceeds the maximum number of function arguments. */
function toBase64(bytes: Uint8Array): string {
  let text = ''
  for (let start = 0; start < bytes.length; start += CHUNK) {
    text += String.fromCharCode(...bytes.subarray(start, start + CHUNK))
  }
  return btoa(text)
}
