import { inNumericOrder } from '../../core/format/inNumericOrder.ts'
import { downloadToDevice } from '../../shell/download.ts'
import { type CellFormat, columnLetter, type Dropdown, type Sheet, writeWorkbook } from './writeWorkbook.ts'

const XLSX_TYPE = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'

/** One column of the "Lists" sheet: the choices of a dropdown in the data sheet. */
interface TemplateList {
  header: string
  values: string[]
  width: number
}

export interface TemplateParts {
  kind: 'Students' | 'Teachers'
  instituteName?: string | null
  headers: string[]
  narrowestColumn: number
  sample: string[]
  /** Number of rows for the user to fill in. */
  dataRows: number
  lists: TemplateList[]
  /** Header of the data sheet → header of the list that it offers. */
  dropdowns: Record<string, string>
  /** Headers of the data sheet whose cells take several values: one from the dropdown, more typed after it. */
  multiValued?: string[]
  /** Headers of the columns whose values a spreadsheet would change while the user types. */
  formats: Record<string, CellFormat>
  /** Texts beside the selected cell of a column. */
  hints?: { header: string; title: string; text: string }[]
  instructions: string[]
}

/** Distinct, non-blank texts in natural order. */
export function listValues(texts: readonly string[]): string[] {
  const filled = texts.map((text) => text.trim()).filter(Boolean)
  return [...new Set(filled)].sort(inNumericOrder)
}

export const instituteLine = (name?: string | null) => `Institute: ${name?.trim() || '(active institute in Admin)'}`

export function templateSheets(template: TemplateParts): Sheet[] {
  const { kind, headers, lists, narrowestColumn, sample, instructions } = template
  const lastRow = template.dataRows + 1
  const longest = Math.max(1, ...lists.map(({ values }) => values.length))
  const cellsOf = (header: string) => {
    const column = columnLetter(headers.indexOf(header) + 1)
    return `${column}2:${column}${lastRow}`
  }
  const dropdowns = Object.entries(template.dropdowns).flatMap(([header, listHeader]): Dropdown[] => {
    const at = lists.findIndex((list) => list.header === listHeader)
    const source = columnLetter(at + 1)
    const count = lists[at]?.values.length ?? 0
    if (count === 0) return []
    return [
      {
        cells: cellsOf(header),
        source: `Lists!$${source}$2:$${source}$${count + 1}`,
        isOpen: template.multiValued?.includes(header),
      },
    ]
  })
  return [
    {
      name: kind,
      rows: [headers, sample],
      widths: headers.map(({ length }) => Math.max(length + 2, narrowestColumn)),
      firstRow: 'header',
      formats: headers.map((header) => template.formats[header]),
      dropdowns,
      hints: template.hints?.map(({ header, ...hint }) => ({ ...hint, cells: cellsOf(header) })),
    },
    {
      name: 'Lists',
      rows: [
        lists.map(({ header }) => header),
        ...Array.from({ length: longest }, (_, row) => lists.map(({ values }) => values[row] ?? '')),
      ],
      widths: lists.map(({ width }) => width),
      firstRow: 'header',
    },
    { name: 'Instructions', rows: instructions.map((line) => [line]), widths: [92], firstRow: 'title' },
  ]
}

export function templateFileName(kind: TemplateParts['kind'], instituteName?: string | null): string {
  const slug = (instituteName?.trim() ?? '').replace(/[^\w-]+/g, '-').replace(/^-|-$/g, '')
  return `${kind.toLowerCase()}-bulk-import-${slug.slice(0, 40) || 'institute'}.xlsx`
}

export function downloadTemplate(template: TemplateParts) {
  const blob = new Blob([writeWorkbook(templateSheets(template), 'Tavrin Admin')], { type: XLSX_TYPE })
  downloadToDevice({ filename: templateFileName(template.kind, template.instituteName), blob })
}
