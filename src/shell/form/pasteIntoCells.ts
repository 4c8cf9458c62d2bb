import type { ClipboardEvent } from 'react'
import { flushSync } from 'react-dom'
import { placeOf } from './moveThroughCells.ts'

/** What was copied from a spreadsheet fills the cells below and beside the one that it is pasted into. */
export function pasteIntoCells(event: ClipboardEvent<HTMLElement>) {
  const { target: input } = event
  const copied = event.clipboardData.getData('text/plain').replace(/\r?\n$/, '')
  // A single figure is the field's own.
  if (!(input instanceof HTMLInputElement) || !/[\t\n]/.test(copied)) return
  const place = placeOf(input)
  if (!place) return
  event.preventDefault()

  const cells = copied.split(/\r?\n/).flatMap((line, down) =>
    line.split('\t').flatMap((text, right) => {
      const cell = place.rows[place.line + down]?.cells[place.column + right]
      const field = cell?.querySelector<HTMLInputElement>('input:enabled:read-write')
      return field ? { field, text: text.trim() } : []
    }),
  )
  flushSync(() => {
    for (const { field, text } of cells) {
      field.setRangeText(text, 0, field.value.length, 'select')
      // As if it were typed.
      field.dispatchEvent(new InputEvent('input', { bubbles: true }))
    }
  })
  // What is no figure says so at once, each in its cell.
  for (const { field } of cells) field.checkValidity()
}
