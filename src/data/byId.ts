import type { Uuid } from '../core/api/wireTypes.ts'

export type ById<Row> = ReadonlyMap<Uuid, Row>

export const byId = <Row extends { id: Uuid }>(rows: readonly Row[]): ById<Row> =>
  new Map(rows.map((row) => [row.id, row]))
