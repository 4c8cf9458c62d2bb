/** The service sends long lists in big pages; the table shows them in small ones. */
const ROWS_PER_PAGE = 25

interface ShownPage<Row> {
  /** The index of the shown page, starting at 0. */
  index: number
  count: number
  /** Index of the page's first row among all rows. */
  first: number
  rows: Row[]
}

/** The requested page, or the last one if there are fewer. */
export function pageOfRows<Row>(rows: Row[], asked: number): ShownPage<Row> {
  const count = Math.max(1, Math.ceil(rows.length / ROWS_PER_PAGE))
  const index = Math.min(Math.max(0, Math.trunc(asked) || 0), count - 1)
  const first = index * ROWS_PER_PAGE
  return { index, count, first, rows: rows.slice(first, first + ROWS_PER_PAGE) }
}

/** True from the second-to-last page on, so that more rows load before they are needed. */
export function isNearLastPage(rowCount: number, asked: number): boolean {
  return asked >= Math.max(0, Math.ceil(rowCount / ROWS_PER_PAGE) - 2)
}
