import type { KeyboardEvent } from 'react'

const STEPS: Record<string, readonly [rows: number, columns: number]> = {
  ArrowUp: [-1, 0],
  ArrowDown: [1, 0],
  ArrowLeft: [0, -1],
  ArrowRight: [0, 1],
}

/** Arrow keys and Enter walk through the inputs of a table like in a spreadsheet. Attach it around the table. */
export function moveThroughCells(event: KeyboardEvent<HTMLElement>) {
  const { target: input, key, shiftKey } = event
  // Any other control, such as a select, has its own use for these keys.
  if (!(input instanceof HTMLInputElement) || event.defaultPrevented) return
  if (event.ctrlKey || event.altKey || event.metaKey) return
  const isEnter = key === 'Enter'
  const step = isEnter ? ([shiftKey ? -1 : 1, 0] as const) : STEPS[key]
  if (!step || (shiftKey && !isEnter)) return
  const [down, right] = step
  if (right !== 0 && !isCaretAtEdge(input, right)) return

  // Even at the last row: Enter would send the half-filled form.
  event.preventDefault()
  const cell = input.closest('td')
  const row = cell?.closest('tr')
  const rows = row?.closest('tbody')?.rows
  if (!cell || !row || !rows) return
  let line = row.sectionRowIndex + down
  let column = cell.cellIndex + right
  while (rows[line]?.cells[column]) {
    const next = rows[line]!.cells[column]!.querySelector<HTMLElement>('input:enabled, button:enabled')
    if (next) return next.focus()
    line += down
    column += right
  }
}

/** Within a text that is being typed the arrow keys move the caret. A text that is selected as a whole was just entered. */
function isCaretAtEdge({ value, selectionStart, selectionEnd }: HTMLInputElement, right: number) {
  if (selectionStart === null || (selectionStart === 0 && selectionEnd === value.length)) return true
  return selectionStart === selectionEnd && selectionStart === (right > 0 ? value.length : 0)
}
