import type { ClipboardEvent } from 'react'
import { flushSync } from 'react-dom'

const cellsOf = (row: HTMLTableRowElement | undefined) => row?.querySelectorAll<HTMLInputElement>('input:enabled') ?? []

/** Figures copied out of a spreadsheet fill as many cells as they had there, from the chosen one on. */
export function pasteIntoCells(event: ClipboardEvent<HTMLElement>) {
  const text = event.clipboardData.getData('text/plain')
  // Spreadsheets end the last line, too.
  const lines = text.replace(/\r?\n$/, '').split(/\r?\n/)
  const figures = lines.map((line) => line.split('\t'))
  const first = event.target as HTMLInputElement
  const row = first.closest('tr')
  const rows = row?.closest('tbody')?.rows
  if (!row || !rows || figures.flat().length === 1) return

  const column = [...cellsOf(row)].indexOf(first)
  if (column < 0) return

  event.preventDefault()
  for (const [down, line] of figures.entries()) {
    for (const [right, figure] of line.entries()) {
      const cell = cellsOf(rows[row.sectionRowIndex + down])[column + right]
      if (cell) type(cell, figure.trim())
    }
  }
}

/** As if by hand, so that each cell checks what it gets and Ctrl + Z takes it back. */
function type(cell: HTMLInputElement, text: string) {
  flushSync(() => {
    cell.focus({ preventScroll: true })
    cell.select()
    document.execCommand(text ? 'insertText' : 'delete', false, text)
  })
}
