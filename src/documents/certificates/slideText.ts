import { escapeXml } from '../../core/format/escapeXml.ts'
import { shrinkToFit } from './textFit.ts'

/** Slide XML is edited as text, so that nothing changes except the filled text and its font size. */

const EMU_PER_POINT = 12_700

const ENTITIES: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', apos: "'" }

/** Decodes XML entities, including numeric ones, because presentation programs use them for accented letters. */
function unescapeXml(text: string): string {
  return text.replaceAll(
    /&(?:#x([\da-f]+)|#(\d+)|(\w+));/gi,
    (entity, hex?: string, decimal?: string, name?: string) => {
      if (name !== undefined) return ENTITIES[name] ?? entity
      const code = hex === undefined ? Number(decimal) : Number.parseInt(hex, 16)
      return code <= 0x10ffff ? String.fromCodePoint(code) : entity
    },
  )
}

/**
 * Reads an attribute from the first start tag that has it. The lookahead skips tags whose names only start with `tag`.
 */
export function attributeOf(xml: string, tag: string, attribute: string): string | undefined {
  const found = new RegExp(`<${tag}(?=[\\s>/])[^>]*?\\s${attribute}="([^"]*)"`).exec(xml)?.[1]
  return found === undefined ? undefined : unescapeXml(found)
}

/** Each element of that name, from its start tag to the next end tag. */
export const elementsOf = (xml: string, tag: string) =>
  xml.match(new RegExp(`<${tag}(?=[\\s>])[^>]*>[\\s\\S]*?</${tag}>`, 'g')) ?? []

const TEXT_RUN = /(<a:t(?:\s[^>]*)?>)([^<]*)(<\/a:t>)/g

interface SlideTextBox {
  /** For example "slide-1-box-2". The `mappings` of a certificate template refer to this id. */
  id: string
  slide: number
  shapeXml: string
  name: string
  previewText: string
}

/**
 * Replaces each text box with the result of `replace`. Shapes without name and text are skipped, but still count for
 * the ids.
 */
export function walkSlideTextBoxes(xml: string, slide: number, replace: (box: SlideTextBox) => string): string {
  let count = 0
  return xml.replaceAll(/<p:sp(?=[\s>])[^>]*>[\s\S]*?<\/p:sp>/g, (shapeXml) => {
    count++
    const name = attributeOf(shapeXml, 'p:cNvPr', 'name')
    const runs = [...shapeXml.matchAll(TEXT_RUN)].map(([, , text]) => unescapeXml(text!).trim())
    const previewText = runs.filter(Boolean).join(' ')
    if (name === undefined && !previewText) return shapeXml
    return replace({
      id: `slide-${slide}-box-${count}`,
      slide,
      shapeXml,
      name: name?.trim() || `Text box ${count}`,
      previewText,
    })
  })
}

/** Default padding of a text box that does not set its own. */
const INSETS = { lIns: 91_440, rIns: 91_440, tIns: 45_720, bIns: 45_720 }

/** Whether the text box never wraps its text. It grows with the text instead. */
export const isOneLine = (shapeXml: string) => attributeOf(shapeXml, 'a:bodyPr', 'wrap') === 'none'

/** Factor for the design's font size that makes the text fit its box. */
export function textScale(shapeXml: string, text: string): number {
  const [frame = ''] = elementsOf(shapeXml, 'a:xfrm')
  const inset = (side: keyof typeof INSETS) => Number(attributeOf(shapeXml, 'a:bodyPr', side) ?? INSETS[side])
  const width = Number(attributeOf(frame, 'a:ext', 'cx')) - inset('lIns') - inset('rIns')
  const height = Number(attributeOf(frame, 'a:ext', 'cy')) - inset('tIns') - inset('bIns')
  const fontSize = Number(attributeOf(shapeXml, 'a:rPr', 'sz')) / 100
  if (!fontSize || !(width > 0) || isOneLine(shapeXml)) return 1
  const fontFamily = attributeOf(shapeXml, 'a:latin', 'typeface')
  return shrinkToFit(text, { width: width / EMU_PER_POINT, height: height / EMU_PER_POINT, fontSize, fontFamily })
}

const FONT_SIZE = /(<a:rPr(?=\s)[^>]*?\ssz=")(\d+)/g

function withFittingSize(shapeXml: string, text: string): string {
  const scale = textScale(shapeXml, text)
  return scale === 1
    ? shapeXml
    : shapeXml.replaceAll(FONT_SIZE, (_, before: string, size: string) => before + Math.round(Number(size) * scale))
}

/** Puts the whole text into the first run, keeping its formatting, and empties the others. */
function withText(shapeXml: string, text: string): string {
  const value = text.replaceAll(/\s+/g, ' ').trim()
  let rest = escapeXml(value)
  return withFittingSize(shapeXml, value).replaceAll(TEXT_RUN, (_, start: string, _text: string, end: string) => {
    const filled = start + rest + end
    rest = ''
    return filled
  })
}

/** Text per box id. Boxes without an entry keep the design's own text. */
export type FieldValueMap = ReadonlyMap<string, string>

export const fillSlide = (xml: string, slide: number, values: FieldValueMap) =>
  walkSlideTextBoxes(xml, slide, ({ id, shapeXml }) => {
    const value = values.get(id)
    return value === undefined ? shapeXml : withText(shapeXml, value)
  })
