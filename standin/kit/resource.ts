import type { World } from '../world.ts'
import type { Api, Call } from './api.ts'
import { type Body, type Shape, wireName } from './body.ts'
import { newId } from './ids.ts'
import { CursorPage, cursorPage, matches, type SortKey, sortedBy } from './lists.ts'
import { conflict } from './refusal.ts'
import type { Table } from './table.ts'

type OwnRow = { id: string; instituteId: string }

export interface Resource<T extends OwnRow, S extends Shape> {
  /** "/subjects" */
  path: string
  records: (world: World) => Table<T>
  body: S
  /** The fields of a new record that its body does not carry. */
  fresh?: (draft: Body<S>) => Omit<T, keyof Body<S> | keyof OwnRow>
  /** Fields that a list can be limited to: `status`, `academicYearId`. */
  filters?: (keyof T & string)[]
  /** Missing: oldest first. */
  order?: (record: T, world: World) => SortKey
  /** Makes the list a cursor list, and tells what its search looks through. */
  search?: (record: T) => (string | null)[]
  /** No two records of an institute may agree in all of the fields; letter case and missing values do not count. */
  unique?: { fields: (keyof T & string)[]; message: string }[]
  /** Refuses a record before it is saved, completes it, or carries a change over to other records. */
  settle?: (next: T, previous: T | null, call: Call) => T
  /** Refuses a deletion or carries it over to other records. Missing: there is no deletion. */
  remove?: (record: T, call: Call) => void
  /** What goes out for the records, when that is more or less than what is kept. */
  answer?: (records: T[], world: World) => unknown[]
}

const folded = (value: unknown) => (typeof value === 'string' ? value.toLowerCase() : value)

export function checkUnique<T extends OwnRow>(records: Table<T>, next: T, rules: Resource<T, Shape>['unique'] = []) {
  for (const { fields, message } of rules) {
    if (fields.some((name) => next[name] === null || next[name] === '')) continue
    const isTwin = (other: T) =>
      other.id !== next.id &&
      other.instituteId === next.instituteId &&
      fields.every((name) => folded(other[name]) === folded(next[name]))
    if (records.all().some(isTwin)) throw conflict(message)
  }
}

/**
 * The usual requests for one kind of record: list, read, create, change and delete.
 * Paths with a fixed word in place of the id must be registered before.
 */
export function resource<T extends OwnRow, S extends Shape>(api: Api, kind: Resource<T, S>) {
  const { path, filters = [], order, search, settle = (next: T) => next, answer = (records: T[]) => records } = kind
  const one = (record: T, { world }: Call) => answer([record], world)[0]

  function save(next: T, previous: T | null, call: Call) {
    const records = kind.records(call.world)
    checkUnique(records, next, kind.unique)
    return one(records.save(settle(next, previous, call)), call)
  }

  api.get(path, (call) => {
    const instituteId = call.institute()
    const query = call.query('q')
    const wanted = filters.map((name) => [name, call.query(wireName(name))] as const)
    const found = kind
      .records(call.world)
      .all()
      .filter((record) => record.instituteId === instituteId)
      .filter((record) => wanted.every(([name, value]) => value === undefined || String(record[name]) === value))
      .filter((record) => !query || !search || matches(query, search(record)))
    const keyOf = (record: T) => order?.(record, call.world) ?? []
    if (!search) return answer(order ? sortedBy(found, keyOf) : found, call.world)
    const page = cursorPage(found, keyOf, { limit: call.query('limit'), cursor: call.query('cursor') })
    return new CursorPage(answer(page.data, call.world), page.next_cursor)
  })

  api.get(`${path}/:id`, (call) => one(call.record(kind.records(call.world)), call))

  api.post(path, (call) => {
    const instituteId = call.bodyInstitute()
    const draft = call.body(kind.body, instituteId)
    const next = { id: newId(), instituteId, ...kind.fresh?.(draft), ...draft } as unknown as T
    return save(next, null, call)
  })

  api.patch(`${path}/:id`, (call) => {
    const previous = call.record(kind.records(call.world))
    const change = call.change(kind.body, previous.instituteId)
    return Object.keys(change).length > 0 ? save({ ...previous, ...change }, previous, call) : one(previous, call)
  })

  const { remove } = kind
  if (remove)
    api.delete(`${path}/:id`, (call) => {
      const records = kind.records(call.world)
      const record = call.recordToDelete(records)
      if (!record) return
      remove(record, call)
      records.delete(record.id)
    })
}
