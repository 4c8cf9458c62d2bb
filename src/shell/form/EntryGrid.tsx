import { type ClipboardEvent, memo, type ReactNode, type Ref, useCallback, useLayoutEffect, useRef } from 'react'
import { Field } from '../kit/fields/Field.tsx'
import { NumberField } from '../kit/fields/NumberField.tsx'
import type { NumberLimits } from '../kit/fields/numberText.ts'
import { TableHeaderCell } from '../kit/lists/TableHeaderCell.tsx'
import { useToast } from '../toast/useToast.ts'
import { moveThroughCells } from './moveThroughCells.ts'
import { pasteIntoCells } from './pasteIntoCells.ts'
import type { FormOf } from './useForm.ts'

/** Name of the form field for one cell: "{key of the row}.{name of the column}". */
export type EntryName = `${string}.${string}`

/** The cells among the values of a form, which may have other fields too. */
export type Entries = Record<EntryName, number | null>

interface FigureColumn extends Partial<NumberLimits> {
  name: string
  head: string
}

/** A column whose cells are not number fields, such as a sum or a select. */
interface OtherColumn<Row> {
  head: string
  /** Aligns texts at the left; figures are aligned at the right. */
  isText?: boolean
  /** The column holds only buttons, so it is left out on paper. */
  buttons?: true
  cell: (row: Row) => ReactNode
}

export type EntryColumn<Row> = FigureColumn | OtherColumn<Row>

interface EntryGridProps<Row, Values extends Entries> {
  ref?: Ref<HTMLDivElement>
  /** Name of the sheet for screen readers, such as "Scores". */
  label: string
  /** From `useForm`, or a part of it. Without a form the sheet is read-only. */
  form?: Pick<FormOf<Values>, 'values' | 'errors' | 'busy'> & { change: (cells: Partial<Values>) => void }
  rows: readonly Row[]
  rowKey: (row: Row) => string
  /** Name of the person in the row. Its column stays in view. */
  rowName: (row: Row) => string
  /** The roll number or code that stands before the name. */
  rowNumber?: (row: Row) => string
  /** Header of the name column. */
  rowHead: string
  columns: readonly EntryColumn<Row>[]
}

const isText = <Row,>(column: EntryColumn<Row>) => 'isText' in column && column.isText
const buttonsClass = <Row,>(column: EntryColumn<Row>) =>
  'buttons' in column && column.buttons ? 'tv-table-buttons' : undefined

/** A sheet of figures, typed in like in a spreadsheet. Each cell is a field of the form, so only changed ones are sent. */
export function EntryGrid<Row, Values extends Entries>({
  ref,
  label,
  form,
  rows,
  rowKey,
  rowName,
  rowNumber,
  rowHead,
  columns,
}: EntryGridProps<Row, Values>) {
  const toast = useToast()
  /** In an editable sheet, arrow keys move between the cells, and a column copied from a spreadsheet can be pasted. */
  const editing = {
    role: 'grid',
    onKeyDown: moveThroughCells,
    onPaste(event: ClipboardEvent<HTMLElement>) {
      const refusal = pasteIntoCells(event)
      if (refusal) toast(refusal, 'error')
    },
  }
  const newest = useRef(form)
  useLayoutEffect(() => {
    newest.current = form
  })
  // The function never changes, so each key typed re-renders one cell and not the whole sheet.
  const enter = useCallback((name: EntryName, value: number | null) => {
    newest.current?.change({ [name]: value } as Partial<Values>)
  }, [])

  return (
    <div
      ref={ref}
      // A sheet without fields must be focusable itself, so that it can be scrolled by keyboard.
      tabIndex={form ? undefined : 0}
      className={form ? 'tv-entry-grid' : 'tv-entry-grid tv-entry-grid--read'}
      data-swipe-nav-ignore
    >
      <table {...(form && editing)} className="tv-table" aria-label={label}>
        <thead>
          <tr>
            <TableHeaderCell>{rowHead}</TableHeaderCell>
            {columns.map((column) => (
              <TableHeaderCell
                key={column.head}
                align={isText(column) ? 'left' : 'right'}
                className={buttonsClass(column)}
              >
                {column.head}
              </TableHeaderCell>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map((row) => (
            <tr key={rowKey(row)} className="tv-entry-grid__row">
              <th scope="row">
                <span className="tv-entry-grid__person">
                  {rowNumber && <span className="tv-entry-grid__number">{rowNumber(row)}</span>}
                  <span className="tv-entry-grid__name">{rowName(row)}</span>
                </span>
              </th>
              {columns.map((column) => {
                if ('cell' in column) {
                  return (
                    <td key={column.head} className={isText(column) ? 'tv-entry-grid__text' : buttonsClass(column)}>
                      {column.cell(row)}
                    </td>
                  )
                }
                if (!form) return null
                const { name, head, ...limits } = column
                const cell: EntryName = `${rowKey(row)}.${name}`
                return (
                  <td key={head}>
                    <KeptCell
                      {...limits}
                      name={cell}
                      label={`${head}, ${rowName(row)}`}
                      value={form.values[cell] ?? null}
                      error={form.errors[cell] || undefined}
                      readOnly={form.busy}
                      onEnter={enter}
                    />
                  </td>
                )
              })}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  )
}

interface CellProps extends Partial<NumberLimits> {
  name: EntryName
  label: string
  value: number | null
  error: string | undefined
  readOnly: boolean
  onEnter: (name: EntryName, value: number | null) => void
}

const KeptCell = memo(function Cell({ name, label, error, onEnter, ...control }: CellProps) {
  return (
    <Field label={label} error={error}>
      <NumberField
        {...control}
        // Makes the Enter key of a phone's keyboard move down a cell, as on a computer.
        enterKeyHint="enter"
        onChange={({ target }) => onEnter(name, target.value)}
      />
    </Field>
  )
})
