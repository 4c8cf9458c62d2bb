import type { DataColumn, DataRow } from './DataTable.tsx'

export const TOTALS: DataRow = { id: 'totals' }

/** The columns of the row that sums up the others, or null when none of them has a total. */
export const totalsOf = <Row extends DataRow>(columns: readonly DataColumn<Row>[]): DataColumn<DataRow>[] | null =>
  columns.some(({ total }) => total !== undefined)
    ? columns.map(({ total, phone, ...column }) => ({
        ...column,
        // On a phone's card, an empty line would look like a missing value.
        phone: total === undefined ? 'hidden' : phone,
        cell: () => total,
      }))
    : null
