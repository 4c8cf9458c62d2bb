import type { ClipboardEvent } from 'react'
import { flushSync } from 'react-dom'
import { counted } from '../../core/format/counted.ts'
import { placeOf } from './moveThroughCells.ts'

/** A word in place of the first figure is a heading or a name, unless it says that somebody was absent. */
const HEADING = /^(?!abs).*[\p{L}\p{M}]{3}/iu

/**
 * Pastes cells copied from a spreadsheet into this cell and those below and beside it. Returns why nothing was pasted,
 * or "". With a line too many or too few, such as a copied heading, people could get each other's figures.
 */
export function pasteIntoCells(event: ClipboardEvent<HTMLElement>): string {
  const { target: input } = event
  const copied = event.clipboardData.getData('text/plain').replace(/\r?\n$/, '')
  // The field itself handles a single figure.
  if (!(input instanceof HTMLInputElement) || !/[\t\n]/.test(copied)) return ''
  const place = placeOf(input)
  if (!place) return ''
  event.preventDefault()

  const lines = copied.split(/\r?\n/)
  const room = place.rows.length - place.line
  // Empty cells selected below the column do no harm.
  while (lines.length > room && !lines.at(-1)!.trim()) lines.pop()
  if (lines.length > 1 && lines.length !== room) {
    return `Nothing was pasted: you copied ${lines.length} lines, but the sheet has ${counted(room, 'row')} from here on. Copy only the figures, one for each row.`
  }

  const cells = lines.flatMap((line, down) =>
    line.split('\t').flatMap((text, right) => {
      const cell = place.rows[place.line + down]?.cells[place.column + right]
      const field = cell?.querySelector<HTMLInputElement>('input:enabled:read-write')
      return field ? { field, text: text.trim() } : []
    }),
  )
  const [first] = cells
  // The number of lines may fit in spite of a heading, if the last row was not copied. Notes have no `inputMode`.
  if (first?.field.inputMode && HEADING.test(first.text)) {
    return `Nothing was pasted: “${first.text}” is not a figure. Copy only the figures, one for each row.`
  }
  flushSync(() => {
    for (const { field, text } of cells) {
      field.setRangeText(text, 0, field.value.length, 'select')
      // Makes React handle the text as if it were typed.
      field.dispatchEvent(new InputEvent('input', { bubbles: true }))
    }
  })
  // Show an error at once in every cell whose text is not a number.
  for (const { field } of cells) field.checkValidity()
  return ''
}
