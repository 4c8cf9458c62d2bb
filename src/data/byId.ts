import type { Uuid } from '../core/api/wireTypes.ts'

export type ById<Row> = ReadonlyMap<Uuid, Row>

export const byId = <Row extends { id: Uuid }>(rows: readonly Row[]): ById<Row> =>
  new Map(rows.map((row) => [row.id, row]))

/** Groups are in the order of their first items. */
export function groupBy<Item>(items: readonly Item[], keyOf: (item: Item) => string): Map<string, Item[]> {
  const groups = new Map<string, Item[]>()
  for (const item of items) {
    const group = groups.get(keyOf(item))
    if (group) group.push(item)
    else groups.set(keyOf(item), [item])
  }
  return groups
}

/** The first item of each group. */
export const distinctBy = <Item>(items: readonly Item[], keyOf: (item: Item) => string): Item[] =>
  [...groupBy(items, keyOf).values()].map(([first]) => first!)
