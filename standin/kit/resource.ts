import type { RecordOf, RecordsName, World } from '../world.ts'
import type { Api, Call } from './api.ts'
import { type Body, phoneDigits, type Shape } from './body.ts'
import { newId } from './ids.ts'
import { CursorPage, cursorPage, matches, type SortKey, sortedBy } from './lists.ts'
import { conflict } from './refusal.ts'
import type { Table } from './table.ts'

type OwnRow = { id: string; instituteId: string }

interface UniqueRule<T> {
  fields: (keyof T & string)[]
  message: string
}

interface Resource<K extends RecordsName, S extends Shape, E extends Shape, T extends OwnRow = RecordOf<K>> {
  /** "/subjects" */
  path: string
  records: K
  body: S
  /** Body fields that are not part of the record. They are passed to `settle` and `saved`. */
  besides?: E
  /** Returns the initial values of those fields that the body of a create request does not contain. */
  fresh?: (draft: Body<S>, call: Call) => Omit<T, keyof Body<S> | keyof OwnRow>
  /** Fields by which the list can be filtered: `status`, `academicYearId`. */
  filters?: (keyof T & string)[]
  /** Returns a further filter for the list, for conditions that `filters` can't express. */
  narrow?: (call: Call) => (record: T) => boolean
  /** Sort order of the list. Missing: oldest first. */
  order?: (record: T, world: World) => SortKey
  /** The texts that a search looks through. Also makes the list paginated by cursor. */
  search?: (record: T) => (string | null)[]
  /**
   * Fields that must be unique together within an institute. Ignores letter case, and records where one of them is
   * empty.
   */
  unique?: UniqueRule<T>[]
  /** Completes a record before it is saved, or throws to reject it. */
  settle?: (next: T, previous: T | null, call: Call, besides: Partial<Body<E>>) => T
  /** Updates other records after a change. The returned fields are added to the response. */
  saved?: (record: T, previous: T | null, call: Call, besides: Partial<Body<E>>) => object | void
  /** Updates other records before a deletion, or throws to reject it. Missing: records cannot be deleted. */
  remove?: (record: T, call: Call) => void
  /** Converts stored records to what is sent to clients, if that differs. */
  answer?: (records: T[], world: World) => unknown[]
}

function folded(name: string, value: unknown) {
  if (typeof value !== 'string') return value
  return name === 'phone' ? phoneDigits(value) : value.toLowerCase()
}

export function checkUnique<T extends OwnRow>(records: Table<T>, next: T, rules: UniqueRule<T>[] = []) {
  for (const { fields, message } of rules) {
    if (fields.some((name) => next[name] === null || next[name] === '')) continue
    const isDuplicate = (other: T) =>
      other.id !== next.id &&
      other.instituteId === next.instituteId &&
      fields.every((name) => folded(name, other[name]) === folded(name, next[name]))
    if (records.all().some(isDuplicate)) throw conflict(message)
  }
}

/**
 * The usual routes for one kind of record: list, read, create, change and delete. Paths with a fixed word in place of
 * the id must be registered before calling this.
 */
export function resource<K extends RecordsName, S extends Shape, E extends Shape = Record<never, never>>(
  api: Api,
  kind: Resource<K, S, E>,
) {
  type T = RecordOf<K>
  const recordsOf = (world: World) => world[kind.records] as unknown as Table<T>
  const { path, filters = [], order, search, settle = (next: T) => next, answer = (records: T[]) => records } = kind
  const one = (record: T, { world }: Call) => answer([record], world)[0]

  function save(next: T, previous: T | null, call: Call, besides: Partial<Body<E>>) {
    const records = recordsOf(call.world)
    checkUnique(records, next, kind.unique)
    const saved = records.save(settle(next, previous, call, besides))
    const more = kind.saved?.(saved, previous, call, besides)
    return { ...(one(records.get(saved.id)!, call) as object), ...more }
  }

  api.get(path, (call) => {
    const query = call.query('q')
    const found = call
      .records(recordsOf(call.world), ...filters)
      .filter(kind.narrow?.(call) ?? (() => true))
      .filter((record) => !query || !search || matches(query, search(record)))
    const keyOf = (record: T) => order?.(record, call.world) ?? []
    if (!search) return answer(order ? sortedBy(found, keyOf) : found, call.world)
    const page = cursorPage(found, keyOf, { limit: call.query('limit'), cursor: call.query('cursor') })
    return new CursorPage(answer(page.data, call.world), page.next_cursor)
  })

  api.get(`${path}/:id`, (call) => one(call.record(recordsOf(call.world)), call))

  api.post(path, (call) => {
    const instituteId = call.bodyInstitute()
    const draft = call.body(kind.body, instituteId, kind.besides)
    const besides = call.body(kind.besides ?? {}, instituteId, kind.body) as Partial<Body<E>>
    const next = { id: newId(), instituteId, ...kind.fresh?.(draft, call), ...draft } as unknown as T
    return save(next, null, call, besides)
  })

  api.patch(`${path}/:id`, (call) => {
    const previous = call.record(recordsOf(call.world))
    const change = call.change(kind.body, previous.instituteId, kind.besides)
    const besides = call.change(kind.besides ?? {}, previous.instituteId, kind.body) as Partial<Body<E>>
    const isEmpty = Object.keys({ ...change, ...besides }).length === 0
    return isEmpty ? one(previous, call) : save({ ...previous, ...change }, previous, call, besides)
  })

  const { remove } = kind
  if (remove)
    api.delete(`${path}/:id`, (call) => {
      const records = recordsOf(call.world)
      const record = call.recordToDelete(records)
      if (!record) return
      remove(record, call)
      records.delete(record.id)
    })
}
