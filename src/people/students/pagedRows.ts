/** A long list comes from the service in big pages and is shown in small ones. */
const ROWS_PER_PAGE = 25

interface ShownPage<Row> {
  /** From 0. */
  index: number
  count: number
  /** The place of its first row among all rows. */
  first: number
  rows: Row[]
}

/** The page asked for, or the last one there is. */
export function pageOfRows<Row>(rows: Row[], asked: number): ShownPage<Row> {
  const count = Math.max(1, Math.ceil(rows.length / ROWS_PER_PAGE))
  const index = Math.min(Math.max(0, Math.trunc(asked) || 0), count - 1)
  const first = index * ROWS_PER_PAGE
  return { index, count, first, rows: rows.slice(first, first + ROWS_PER_PAGE) }
}

/** From the last but one page on, the next rows are asked for, so that paging never waits. */
export function isNearLastPage(rowCount: number, asked: number): boolean {
  return asked >= Math.max(0, Math.ceil(rowCount / ROWS_PER_PAGE) - 2)
}
