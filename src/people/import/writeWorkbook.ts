import { strToU8, zipSync } from 'fflate'
import { escapeXml } from '../../core/format/escapeXml.ts'
import { currentDate } from '../../core/timing/clock.ts'

export interface Sheet {
  name: string
  rows: string[][]
  /** Number of characters that fit into each column. */
  widths: number[]
  /** The first row: "header" is bold and stays in view, "title" is bold and larger. */
  firstRow: 'header' | 'title'
  /** The format of each column, kept by the cells that the user fills in. */
  formats?: (CellFormat | undefined)[]
  dropdowns?: Dropdown[]
  hints?: Hint[]
}

/** Without "text", a spreadsheet turns "0012" into 12 and "12/2023" into a date while the user types. */
export type CellFormat = 'text' | 'date'

/** A text that appears beside the selected cell. */
export interface Hint {
  cells: string
  title: string
  text: string
}

export interface Dropdown {
  /** The cells that offer the dropdown: "C2:C501". */
  cells: string
  /** The cells that hold the choices: "Lists!$A$2:$A$9". */
  source: string
  /** Warns of other values instead of refusing them. */
  isOpen?: boolean
}

const DROPDOWN_TEXTS = {
  errorTitle: 'Invalid value',
  error: 'Pick a value from the institute list (see Lists sheet).',
  promptTitle: 'Institute list',
  prompt: "Choose from this institute's live options.",
}

/** 1 → "A", 27 → "AA" */
export const columnLetter = (column: number): string =>
  (column > 26 ? columnLetter(Math.floor((column - 1) / 26)) : '') + String.fromCharCode(65 + ((column - 1) % 26))

const SPREADSHEET = 'http://schemas.openxmlformats.org/spreadsheetml/2006/main'
const OFFICE_RELATION = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships'
const PACKAGE = 'http://schemas.openxmlformats.org/package/2006'
const CONTENT_TYPE = 'application/vnd.openxmlformats-officedocument.spreadsheetml'

/** <tag name="value">content</tag> */
function xml(tag: string, attributes: Record<string, string | number> = {}, ...content: string[]): string {
  const written = Object.entries(attributes).map(([name, value]) => ` ${name}="${escapeXml(String(value))}"`)
  return `<${tag}${written.join('')}>${content.join('')}</${tag}>`
}

const xmlFile = (root: string) => strToU8(`<?xml version="1.0" encoding="UTF-8" standalone="yes"?>\n${root}`)

/** Places in the list of cell styles, see `stylesXml`. */
const STYLE_OF_FIRST_ROW = { header: 1, title: 2 }
const STYLE_OF_FORMAT = { text: 3, date: 4 }
/** Number formats: "@" is built in, others are numbered from 164 on. */
const TEXT_FORMAT = 49
const DATE_FORMAT = 164

function sheetXml({ rows, widths, firstRow, formats = [], dropdowns = [], hints = [] }: Sheet): string {
  const validations = [...dropdowns.map(dropdownXml), ...hints.map(hintXml)]
  const styleOfColumn = (column: number) => {
    const format = formats[column]
    return format ? STYLE_OF_FORMAT[format] : 0
  }
  const cell = (text: string, row: number, column: number) =>
    text === ''
      ? ''
      : xml(
          'c',
          {
            r: `${columnLetter(column + 1)}${row + 1}`,
            t: 'inlineStr',
            s: row === 0 ? STYLE_OF_FIRST_ROW[firstRow] : styleOfColumn(column),
          },
          xml('is', {}, xml('t', { 'xml:space': 'preserve' }, escapeXml(text))),
        )
  const frozenRow = xml('pane', { ySplit: 1, topLeftCell: 'A2', activePane: 'bottomLeft', state: 'frozen' })
  // The file format requires the elements in this order.
  return xml(
    'worksheet',
    { xmlns: SPREADSHEET },
    firstRow === 'header' ? xml('sheetViews', {}, xml('sheetView', { workbookViewId: 0 }, frozenRow)) : '',
    xml(
      'cols',
      {},
      ...widths.map((width, at) =>
        xml('col', { min: at + 1, max: at + 1, width, customWidth: 1, style: styleOfColumn(at) }),
      ),
    ),
    xml(
      'sheetData',
      {},
      ...rows.map((row, at) => xml('row', { r: at + 1 }, ...row.map((text, column) => cell(text, at, column)))),
    ),
    validations.length > 0 ? xml('dataValidations', { count: validations.length }, ...validations) : '',
  )
}

const dropdownXml = ({ cells, source, isOpen }: Dropdown) =>
  xml(
    'dataValidation',
    {
      type: 'list',
      errorStyle: isOpen ? 'warning' : 'stop',
      allowBlank: 1,
      showInputMessage: 1,
      showErrorMessage: 1,
      ...DROPDOWN_TEXTS,
      sqref: cells,
    },
    xml('formula1', {}, escapeXml(source)),
  )

const hintXml = ({ cells, title, text }: Hint) =>
  xml('dataValidation', { allowBlank: 1, showInputMessage: 1, promptTitle: title, prompt: text, sqref: cells })

function stylesXml(): string {
  const font = (size: number, ...weight: string[]) =>
    xml('font', {}, ...weight, xml('sz', { val: size }), xml('name', { val: 'Calibri' }), xml('family', { val: 2 }))
  const fill = (patternType: string) => xml('fill', {}, xml('patternFill', { patternType }))
  const fonts = [font(11), font(11, xml('b')), font(12, xml('b'))]
  return xml(
    'styleSheet',
    { xmlns: SPREADSHEET },
    xml('numFmts', { count: 1 }, xml('numFmt', { numFmtId: DATE_FORMAT, formatCode: 'yyyy-mm-dd' })),
    xml('fonts', { count: fonts.length }, ...fonts),
    xml('fills', { count: 2 }, fill('none'), fill('gray125')),
    xml('borders', { count: 1 }, xml('border')),
    xml('cellStyleXfs', { count: 1 }, xml('xf')),
    xml(
      'cellXfs',
      { count: fonts.length + 2 },
      ...fonts.map((_, fontId) => xml('xf', { fontId, applyFont: 1 })),
      ...[TEXT_FORMAT, DATE_FORMAT].map((numFmtId) => xml('xf', { numFmtId, applyNumberFormat: 1 })),
    ),
  )
}

const relationships = (...targets: [type: string, target: string][]) =>
  xml(
    'Relationships',
    { xmlns: `${PACKAGE}/relationships` },
    ...targets.map(([Type, Target], at) => xml('Relationship', { Id: `rId${at + 1}`, Type, Target })),
  )

const propertiesXml = (creator: string, created: Date) =>
  xml(
    'cp:coreProperties',
    {
      'xmlns:cp': `${PACKAGE}/metadata/core-properties`,
      'xmlns:dc': 'http://purl.org/dc/elements/1.1/',
      'xmlns:dcterms': 'http://purl.org/dc/terms/',
      'xmlns:xsi': 'http://www.w3.org/2001/XMLSchema-instance',
    },
    xml('dc:creator', {}, escapeXml(creator)),
    xml('dcterms:created', { 'xsi:type': 'dcterms:W3CDTF' }, created.toISOString().replace(/\.\d+/, '')),
  )

function contentTypesXml(sheetFiles: string[]): string {
  const parts = [
    ['xl/workbook.xml', `${CONTENT_TYPE}.sheet.main+xml`],
    ['xl/styles.xml', `${CONTENT_TYPE}.styles+xml`],
    ['docProps/core.xml', 'application/vnd.openxmlformats-package.core-properties+xml'],
    ...sheetFiles.map((file) => [`xl/${file}`, `${CONTENT_TYPE}.worksheet+xml`]),
  ]
  return xml(
    'Types',
    { xmlns: `${PACKAGE}/content-types` },
    xml('Default', { Extension: 'rels', ContentType: 'application/vnd.openxmlformats-package.relationships+xml' }),
    xml('Default', { Extension: 'xml', ContentType: 'application/xml' }),
    ...parts.map(([path, type]) => xml('Override', { PartName: `/${path}`, ContentType: type! })),
  )
}

/** The bytes of an .xlsx file. */
export function writeWorkbook(sheets: Sheet[], creator: string, created = currentDate()): Uint8Array<ArrayBuffer> {
  const sheetFiles = sheets.map((_, at) => `worksheets/sheet${at + 1}.xml`)
  const entries = sheets.map(({ name }, at) => xml('sheet', { name, sheetId: at + 1, 'r:id': `rId${at + 1}` }))
  const files = {
    '[Content_Types].xml': contentTypesXml(sheetFiles),
    '_rels/.rels': relationships(
      [`${OFFICE_RELATION}/officeDocument`, 'xl/workbook.xml'],
      [`${PACKAGE}/relationships/metadata/core-properties`, 'docProps/core.xml'],
    ),
    'docProps/core.xml': propertiesXml(creator, created),
    'xl/workbook.xml': xml(
      'workbook',
      { xmlns: SPREADSHEET, 'xmlns:r': OFFICE_RELATION },
      xml('sheets', {}, ...entries),
    ),
    'xl/_rels/workbook.xml.rels': relationships(
      ...sheetFiles.map((file): [string, string] => [`${OFFICE_RELATION}/worksheet`, file]),
      [`${OFFICE_RELATION}/styles`, 'styles.xml'],
    ),
    'xl/styles.xml': stylesXml(),
    ...Object.fromEntries(sheets.map((sheet, at) => [`xl/${sheetFiles[at]}`, sheetXml(sheet)])),
  }
  const packed = Object.entries(files).map(([path, content]) => [path, xmlFile(content)])
  return zipSync(Object.fromEntries(packed) as Record<string, Uint8Array>, { mtime: created })
}
