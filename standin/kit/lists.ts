import { isId } from './body.ts'
import { invalid } from './refusal.ts'

/** Sort key of a record: compared part by part, ignoring letter case. */
export type SortKey = (string | number)[]

/** One page of a long list. It is the complete response body, not wrapped in `data`. */
export class CursorPage<T> {
  readonly data: T[]
  readonly next_cursor: string | null

  constructor(data: T[], nextCursor: string | null) {
    this.data = data
    this.next_cursor = nextCursor
  }

  answer() {
    return { data: this.data, next_cursor: this.next_cursor, has_more: this.next_cursor !== null }
  }
}

function compare(a: SortKey, b: SortKey): number {
  for (const [index, left] of a.entries()) {
    const right = b[index]!
    if (left !== right) return left < right ? -1 : 1
  }
  return 0
}

const folded = (key: SortKey): SortKey => key.map((part) => (typeof part === 'string' ? part.toLowerCase() : part))

/** Sorts by a key that is calculated once for each record. */
export function sortedBy<T>(records: T[], keyOf: (record: T) => SortKey): T[] {
  return records
    .map((record) => ({ record, key: folded(keyOf(record)) }))
    .sort((a, b) => compare(a.key, b.key))
    .map(({ record }) => record)
}

export const newestFirst = <T>(records: T[], timeOf: (record: T) => string): T[] =>
  records.toSorted((a, b) => (timeOf(a) < timeOf(b) ? 1 : timeOf(a) > timeOf(b) ? -1 : 0))

const withoutSeparators = (text: string) => text.replace(/[\s()+-]/g, '')

/**
 * Returns whether one of the texts contains the search text, ignoring letter case. Phone numbers are compared by
 * digits.
 */
export function matches(query: string, texts: (string | null | undefined)[]) {
  const wanted = query.trim().toLowerCase()
  const digits = /^\d{6,}$/.test(withoutSeparators(query)) ? withoutSeparators(query).slice(-10) : null
  return texts.some(
    (text) => text && (text.toLowerCase().includes(wanted) || (digits && withoutSeparators(text).includes(digits))),
  )
}

/**
 * One page, sorted by `keyOf` and then by id, so that no two records are equal. The cursor holds the sort key of the
 * last record, not an offset, so records added or deleted meanwhile do not shift the pages.
 */
export function cursorPage<T extends { id: string }>(
  records: T[],
  keyOf: (record: T) => SortKey,
  request: { limit?: string; cursor?: string },
): CursorPage<T> {
  const limit = Number(request.limit)
  if (!Number.isInteger(limit) || limit < 1 || limit > 500) throw invalid({ limit: 'must be a number from 1 to 500' })
  const fullKey = (record: T) => folded([...keyOf(record), record.id])
  const keyed = records.map((record) => ({ record, key: fullKey(record) })).sort((a, b) => compare(a.key, b.key))
  const after = request.cursor === undefined ? null : readCursor(request.cursor)
  const start = after === null ? 0 : keyed.findIndex(({ key }) => compare(key, after) > 0)
  const page = start < 0 ? [] : keyed.slice(start, start + limit)
  const more = start >= 0 && start + limit < keyed.length
  return new CursorPage(
    page.map(({ record }) => record),
    more ? btoa(encodeURIComponent(JSON.stringify(page.at(-1)!.key))) : null,
  )
}

function readCursor(cursor: string): SortKey {
  try {
    const key: unknown = JSON.parse(decodeURIComponent(atob(cursor)))
    if (Array.isArray(key) && isId(key.at(-1))) return key
  } catch {
    // Not a cursor: rejected below.
  }
  throw invalid({ cursor: 'is unknown' })
}

export function groupedBy<T, K>(records: T[], keyOf: (record: T) => K): Map<K, T[]> {
  const groups = new Map<K, T[]>()
  for (const record of records) {
    const key = keyOf(record)
    const group = groups.get(key)
    if (group) group.push(record)
    else groups.set(key, [record])
  }
  return groups
}
