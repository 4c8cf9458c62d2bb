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
  // Other controls, such as a select, use these keys themselves.
  if (!(input instanceof HTMLInputElement) || event.defaultPrevented) return
  if (event.ctrlKey || event.altKey || event.metaKey || event.nativeEvent.isComposing) return
  const isEnter = key === 'Enter'
  const step = isEnter ? ([shiftKey ? -1 : 1, 0] as const) : STEPS[key]
  if (!step || (shiftKey && !isEnter)) return
  const [down, right] = step
  if (right !== 0 && !isCaretAtEdge(input, right)) return

  // Prevent the default in the last row too, where Enter would otherwise submit the half-filled form.
  event.preventDefault()
  const place = placeOf(input)
  if (!place) return
  const { rows, line, column } = place
  const next =
    firstControl(rows, [line + down, column + right], step) ?? (isEnter ? nextColumn(rows, column, down) : null)
  // At the end of the sheet, select the figure, so that the next one typed replaces it.
  if (next) next.focus()
  else input.select()
}

/**
 * Returns the input to which Enter moves from the end of a column: the first one of the next column or, with Shift, the
 * last one of the previous column.
 */
function nextColumn(rows: Rows, column: number, down: number) {
  const start = down > 0 ? 0 : rows.length - 1
  for (let next = column + down; rows[start]?.cells[next]; next += down) {
    const found = firstControl(rows, [start, next], [down, 0], 'input:enabled')
    if (found) return found
  }
  return null
}

type Rows = HTMLCollectionOf<HTMLTableRowElement>

/** The row and column of an input in its table. */
export function placeOf(input: HTMLInputElement) {
  const cell = input.closest('td')
  const row = cell?.closest('tr')
  const rows = row?.closest('tbody')?.rows
  return cell && row && rows ? { rows, line: row.sectionRowIndex, column: cell.cellIndex } : null
}

function firstControl(
  rows: Rows,
  [line, column]: readonly [line: number, column: number],
  [down, right]: readonly [down: number, right: number],
  controls = 'input:enabled, button:enabled',
): HTMLElement | null {
  const cell = rows[line]?.cells[column]
  if (!cell) return null
  const found = cell.querySelector<HTMLElement>(controls)
  return found ?? firstControl(rows, [line + down, column + right], [down, right], controls)
}

/**
 * Returns whether an arrow key leaves the cell. While a text is being edited, the key moves the caret until it reaches
 * the edge of the text. If the whole text is selected, as when a cell has just got the focus, the key leaves at once.
 */
function isCaretAtEdge({ value, selectionStart, selectionEnd }: HTMLInputElement, right: number) {
  if (selectionStart === null || (selectionStart === 0 && selectionEnd === value.length)) return true
  return selectionStart === selectionEnd && selectionStart === (right > 0 ? value.length : 0)
}
