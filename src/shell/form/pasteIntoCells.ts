import type { ClipboardEvent } from 'react'
import { flushSync } from 'react-dom'
import { placeOf } from './moveThroughCells.ts'

/** Pastes cells copied from a spreadsheet into this cell and those below and beside it. */
export function pasteIntoCells(event: ClipboardEvent<HTMLElement>) {
  const { target: input } = event
  const copied = event.clipboardData.getData('text/plain').replace(/\r?\n$/, '')
  // The field itself handles a single figure.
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
      // Makes React handle the text as if it were typed.
      field.dispatchEvent(new InputEvent('input', { bubbles: true }))
    }
  })
  // Show an error at once in every cell whose text is not a number.
  for (const { field } of cells) field.checkValidity()
}
