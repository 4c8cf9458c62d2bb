import type { DataRow, DataTableProps } from './DataTable.tsx'

/** Column widths in rem, with padding, that fit most names, words and figures. */
const TITLE = 11
const TEXT = 7
const FIGURE = 5
const ACTIONS = 4.5

/**
 * The minimum width of a table in rem, below which its texts would be cut. Without `rowHeight` it is 0, because texts
 * then wrap.
 */
export function widthNeeded<Row extends DataRow>({
  columns,
  actions,
  rowHeight,
}: Pick<DataTableProps<Row>, 'columns' | 'actions' | 'rowHeight'>) {
  if (!rowHeight) return 0
  let fixed = actions ? ACTIONS : 0
  let share = 0
  columns.forEach(({ width, least, align }, index) => {
    const size = Number.parseFloat(width ?? '')
    if (width?.endsWith('%')) share += size / 100
    else fixed += size || least || (index === 0 ? TITLE : align === 'right' ? FIGURE : TEXT)
  })
  return fixed / (1 - share)
}
