import { isUuid } from '../core/api/ids.ts'
import type { Uuid } from '../core/api/wireTypes.ts'
import { readAgainWhenOpened } from '../core/query/invalidate.ts'

/** "needs_institute": there is no institute to ask for, so nothing was requested. */
type AdminLoadStatus = 'needs_institute' | 'ready' | 'empty' | 'forbidden' | 'error'

/** What a loader resolves to. It never rejects: a failure is a status, with `Nothing` in place of the payload. */
export type AdminLoadResult<Payload, Nothing = Payload> =
  | (Payload & { status: 'ready'; errorMessage: null })
  | (Nothing & { status: Exclude<AdminLoadStatus, 'ready'>; errorMessage: string | null })

export type AdminListResult<Row> = AdminLoadResult<{ items: Row[] }>

type MaybeId = Uuid | null | undefined

export function httpStatusOf(error: unknown): number | null {
  if (typeof error !== 'object' || error === null || !('status' in error)) return null
  return typeof error.status === 'number' ? error.status : null
}

export function toLoadFailure(error: unknown, fallback: string) {
  const errorMessage = (error instanceof Error && error.message) || fallback
  return { status: httpStatusOf(error) === 403 ? 'forbidden' : 'error', errorMessage } as const
}

/** Shared by all loaders of an institute's data. `load` returns null when there is nothing to show. */
export async function loadForInstitute<Payload extends object, Nothing extends object>(
  instituteId: MaybeId,
  nothing: Nothing,
  load: (instituteId: Uuid) => Promise<Payload | null>,
  fallback: string,
): Promise<AdminLoadResult<Payload, Nothing>> {
  if (!isUuid(instituteId)) return { ...nothing, status: 'needs_institute', errorMessage: null }
  try {
    const payload = await load(instituteId)
    if (!payload) return { ...nothing, status: 'empty', errorMessage: null }
    return { ...payload, status: 'ready', errorMessage: null }
  } catch (error) {
    return { ...nothing, ...toLoadFailure(error, fallback) }
  }
}

/** Loads a list with one read and one mapper. */
export async function loadMappedList<Dto, Row>(
  instituteId: MaybeId,
  read: (instituteId: Uuid) => Promise<Dto>,
  toRows: (answer: Dto) => Row[],
  fallback: string,
): Promise<AdminListResult<Row>> {
  const nothing: { items: Row[] } = { items: [] }
  const load = async (id: Uuid) => {
    const items = toRows(await read(id))
    return items.length > 0 ? { items } : null
  }
  return loadForInstitute(instituteId, nothing, load, fallback)
}

/**
 * Returns the response if it is a list. Otherwise throws an error that contains `name`, rather than failing later in a
 * screen.
 */
export function requireList<Row>(answer: Row[], name: string): Row[] {
  if (!Array.isArray(answer)) throw new TypeError(`${name} API response must be an array`)
  return answer
}

/** For optional requests: if one fails, the screen only lacks some names. */
export const rowsOrEmpty = async <Row>(read: Promise<Row[]>): Promise<Row[]> => (await rowsOrNull(read)) ?? []

/** For optional requests whose rows are counted. Returns null on failure, because an unknown count is not zero. */
export async function rowsOrNull<Row>(read: Promise<Row[]>): Promise<Row[] | null> {
  try {
    const rows: unknown = await read
    return Array.isArray(rows) ? (rows as Row[]) : null
  } catch (error) {
    // Do not retry a 403, because the user would be refused again.
    if (httpStatusOf(error) !== 403) void readAgainWhenOpened()
    return null
  }
}
