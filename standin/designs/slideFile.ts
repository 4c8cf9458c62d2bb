/*
 * Writes a presentation with a single slide, whose background is a picture and whose text boxes
 * lie on top. Theme, master and layout are the same for every file and are built once as strings,
 * while the slide and the presentation part depend on the input. The parts find each other through
 * relationship ids, which follow from the order of arguments to `relationships`, so that order
 * must match the "rId" numbers written in the XML.
 */
import { escapeXml } from '../../src/core/format/escapeXml.ts'
import { writeStoredZip } from '../../src/documents/certificates/zip.ts'

/** The parts that slide programs require besides the slide itself, each as small as possible. */

const EMU_PER_POINT = 12_700
/**
 * The format takes whole numbers here. A height of 19.5 points becomes 247650.
 */
const emu = (points: number) => Math.round(points * EMU_PER_POINT)

export interface TextBox {
  name: string
  text: string
  /** Left, top, width and height, in points. */
  place: readonly [number, number, number, number]
  /**
   * In points. It is written in hundredths, so 8.5 becomes 850, and more than two decimals would
   * leave a fraction.
   */
  size: number
  /**
   * Goes into the XML as it stands, like `colour`, whereas `name` and `text` are escaped.
   */
  font: string
  /** "1e3a5f" */
  colour: string
  align?: 'l' | 'ctr' | 'r'
  anchor?: 't' | 'ctr' | 'b'
}

interface SlideFile {
  /** Width and height are in points. */
  width: number
  height: number
  /**
   * Must be a PNG, as its path and content type say. It is stretched over the slide, so other
   * proportions would distort it.
   */
  picture: Uint8Array<ArrayBuffer>
  texts: readonly TextBox[]
}

const NAMESPACES = [
  'xmlns:a="http://schemas.openxmlformats.org/drawingml/2006/main"',
  'xmlns:r="http://schemas.openxmlformats.org/officeDocument/2006/relationships"',
  'xmlns:p="http://schemas.openxmlformats.org/presentationml/2006/main"',
].join(' ')
/**
 * The root group of a shape tree takes id 1, so text boxes count from 2.
 */
const GROUP = '<p:nvGrpSpPr><p:cNvPr id="1" name=""/><p:cNvGrpSpPr/><p:nvPr/></p:nvGrpSpPr><p:grpSpPr/>'

/**
 * `index` comes from `map` in `slide`. The insets are zero so that text starts exactly at the edge
 * of its place, and without autofit a long text keeps its size and may run out of the box.
 */
function textBox({ name, text, place, size, font, colour, align = 'ctr', anchor = 'ctr' }: TextBox, index: number) {
  const [x, y, width, height] = place.map(emu)
  const look = `lang="en-IN" sz="${size * 100}"`
  return `<p:sp><p:nvSpPr><p:cNvPr id="${index + 2}" name="${escapeXml(name)}"/><p:cNvSpPr txBox="1"/><p:nvPr/></p:nvSpPr>
<p:spPr><a:xfrm><a:off x="${x}" y="${y}"/><a:ext cx="${width}" cy="${height}"/></a:xfrm><a:prstGeom prst="rect"><a:avLst/></a:prstGeom><a:noFill/></p:spPr>
<p:txBody><a:bodyPr wrap="square" lIns="0" tIns="0" rIns="0" bIns="0" anchor="${anchor}"><a:noAutofit/></a:bodyPr><a:lstStyle/>
<a:p><a:pPr algn="${align}"/><a:r><a:rPr ${look}><a:solidFill><a:srgbClr val="${colour}"/></a:solidFill><a:latin typeface="${font}"/></a:rPr><a:t>${escapeXml(text)}</a:t></a:r></a:p></p:txBody></p:sp>`
}

/**
 * "rId2" is the image, the second relationship of the slide.
 */
const slide = (texts: readonly TextBox[]) => `<p:sld ${NAMESPACES}><p:cSld>
<p:bg><p:bgPr><a:blipFill><a:blip r:embed="rId2"/><a:stretch><a:fillRect/></a:stretch></a:blipFill><a:effectLst/></p:bgPr></p:bg>
<p:spTree>${GROUP}${texts.map(textBox).join('')}</p:spTree></p:cSld><p:clrMapOvr><a:masterClrMapping/></p:clrMapOvr></p:sld>`

/**
 * The schema fixes the order of these entries. Texts on the slide state their own colours and do
 * not depend on them.
 */
const COLOURS = Object.entries({
  dk1: '000000',
  lt1: 'FFFFFF',
  dk2: '1E3A5F',
  lt2: 'F6F8FB',
  accent1: '2563EB',
  accent2: '10B981',
  accent3: '06B6D4',
  accent4: 'F59E0B',
  accent5: '8B5CF6',
  accent6: 'B91C1C',
  hlink: '2563EB',
  folHlink: '8B5CF6',
})
  .map(([name, colour]) => `<a:${name}><a:srgbClr val="${colour}"/></a:${name}>`)
  .join('')
const font = (name: string) =>
  `<a:${name}><a:latin typeface="Georgia"/><a:ea typeface=""/><a:cs typeface=""/></a:${name}>`
/**
 * The schema demands at least three entries in each style list of a theme.
 */
const thrice = (xml: string) => xml.repeat(3)
const FILL = '<a:solidFill><a:schemeClr val="phClr"/></a:solidFill>'
const THEME = `<a:theme ${NAMESPACES} name="Certificate"><a:themeElements><a:clrScheme name="Certificate">${COLOURS}</a:clrScheme>
<a:fontScheme name="Certificate">${font('majorFont')}${font('minorFont')}</a:fontScheme><a:fmtScheme name="Certificate">
<a:fillStyleLst>${thrice(FILL)}</a:fillStyleLst><a:lnStyleLst>${thrice(`<a:ln w="9525">${FILL}</a:ln>`)}</a:lnStyleLst>
<a:effectStyleLst>${thrice('<a:effectStyle><a:effectLst/></a:effectStyle>')}</a:effectStyleLst>
<a:bgFillStyleLst>${thrice(FILL)}</a:bgFillStyleLst></a:fmtScheme></a:themeElements></a:theme>`
/**
 * "rId1" is the layout. Ids of masters and layouts share one range that starts at 2147483648, so
 * the layout takes the number after the master's.
 */
const MASTER = `<p:sldMaster ${NAMESPACES}><p:cSld><p:spTree>${GROUP}</p:spTree></p:cSld>
<p:clrMap bg1="lt1" tx1="dk1" bg2="lt2" tx2="dk2" accent1="accent1" accent2="accent2" accent3="accent3" accent4="accent4" accent5="accent5" accent6="accent6" hlink="hlink" folHlink="folHlink"/>
<p:sldLayoutIdLst><p:sldLayoutId id="2147483649" r:id="rId1"/></p:sldLayoutIdLst>
<p:txStyles><p:titleStyle/><p:bodyStyle/><p:otherStyle/></p:txStyles></p:sldMaster>`
const LAYOUT = `<p:sldLayout ${NAMESPACES} type="blank"><p:cSld name="Blank"><p:spTree>${GROUP}</p:spTree></p:cSld>
<p:clrMapOvr><a:masterClrMapping/></p:clrMapOvr></p:sldLayout>`

/**
 * "rId1" is the master and "rId2" the slide. Slide ids start at 256. A width of 720 points gives a
 * `cx` of 9144000.
 */
const presentation = (width: number, height: number) => `<p:presentation ${NAMESPACES}>
<p:sldMasterIdLst><p:sldMasterId id="2147483648" r:id="rId1"/></p:sldMasterIdLst>
<p:sldIdLst><p:sldId id="256" r:id="rId2"/></p:sldIdLst>
<p:sldSz cx="${emu(width)}" cy="${emu(height)}"/><p:notesSz cx="6858000" cy="9144000"/></p:presentation>`

/** Relationships to other parts of the file. Their ids are "rId1", "rId2" and so on, in the order given. */
function relationships(...targets: [kind: string, target: string][]) {
  const office = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships'
  // Ids need to be unique only within one part, so each call starts again at 1.
  const lines = targets.map(
    ([kind, target], index) => `<Relationship Id="rId${index + 1}" Type="${office}/${kind}" Target="${target}"/>`,
  )
  return `<Relationships xmlns="http://schemas.openxmlformats.org/package/2006/relationships">${lines.join('')}</Relationships>`
}

/**
 * These parts share one pattern for path and type. The theme's type differs, so it has its own
 * entry below.
 */
const PARTS = [
  ['presentation', 'presentation.main'],
  ['slides/slide1', 'slide'],
  ['slideLayouts/slideLayout1', 'slideLayout'],
  ['slideMasters/slideMaster1', 'slideMaster'],
]
  .map(
    ([path, kind]) =>
      `<Override PartName="/ppt/${path}.xml" ContentType="application/vnd.openxmlformats-officedocument.presentationml.${kind}+xml"/>`,
  )
  .join('')
/**
 * A part's type comes from its extension unless an override names its path. Another kind of XML
 * part would need its own override.
 */
const CONTENT_TYPES = `<Types xmlns="http://schemas.openxmlformats.org/package/2006/content-types">
<Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/>
<Default Extension="xml" ContentType="application/xml"/><Default Extension="png" ContentType="image/png"/>${PARTS}
<Override PartName="/ppt/theme/theme1.xml" ContentType="application/vnd.openxmlformats-officedocument.theme+xml"/></Types>`

/** A slide file with one slide: texts on a picture. */
export function writeSlideFile({ width, height, picture, texts }: SlideFile): Uint8Array<ArrayBuffer> {
  // The relationships of a part lie in a `_rels` folder beside it, and targets are relative to the
  // part's own folder. From 'ppt/slides', '../media/image1.png' leads to 'ppt/media/image1.png'.
  const xml = {
    '[Content_Types].xml': CONTENT_TYPES,
    '_rels/.rels': relationships(['officeDocument', 'ppt/presentation.xml']),
    'ppt/presentation.xml': presentation(width, height),
    'ppt/_rels/presentation.xml.rels': relationships(
      ['slideMaster', 'slideMasters/slideMaster1.xml'],
      ['slide', 'slides/slide1.xml'],
      ['theme', 'theme/theme1.xml'],
    ),
    'ppt/slides/slide1.xml': slide(texts),
    'ppt/slides/_rels/slide1.xml.rels': relationships(
      ['slideLayout', '../slideLayouts/slideLayout1.xml'],
      ['image', '../media/image1.png'],
    ),
    'ppt/slideLayouts/slideLayout1.xml': LAYOUT,
    'ppt/slideLayouts/_rels/slideLayout1.xml.rels': relationships(['slideMaster', '../slideMasters/slideMaster1.xml']),
    'ppt/slideMasters/slideMaster1.xml': MASTER,
    'ppt/slideMasters/_rels/slideMaster1.xml.rels': relationships(
      ['slideLayout', '../slideLayouts/slideLayout1.xml'],
      ['theme', '../theme/theme1.xml'],
    ),
    'ppt/theme/theme1.xml': THEME,
  }
  // Must be the very first text of an XML part, so the strings above begin directly with their
  // root element.
  const declaration = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>\n'
  // Texts are encoded as UTF-8, as the declaration says. The picture joins as raw bytes, without a
  // declaration.
  return writeStoredZip(
    new Map([
      ...Object.entries(xml).map(([path, text]) => [path, new TextEncoder().encode(declaration + text)] as const),
      ['ppt/media/image1.png', picture],
    ]),
  )
}
