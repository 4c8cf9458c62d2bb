import { type ApiWrite, isRepeatable } from '../api/write.ts'

const THROUGH_FIRST_ID = /^.*?\/[0-9a-f]{8}(?:-[0-9a-f]{4}){3}-[0-9a-f]{12}(?![^/?])/i

/**
 * The record whose changes keep their order: "/api/v1/students/<id>" with all that lies below it. Null for a create,
 * which nothing can precede.
 */
export function recordOf({ method, path, record }: ApiWrite): string | null {
  return record ?? THROUGH_FIRST_ID.exec(path)?.[0] ?? (method === 'POST' ? null : path)
}

/**
 * What is left to do of an earlier change once a later one of the same record has been made: nothing, the earlier one
 * as it is, or the members that the later one does not set. "first" when the later one has to wait its turn.
 */
export function leftAfter<Earlier extends ApiWrite>(earlier: Earlier, later: ApiWrite): Earlier | null | 'first' {
  const isSamePath = earlier.path === later.path
  if (later.method === 'DELETE' && (isSamePath || earlier.path.startsWith(`${later.path}/`))) return null
  // Without its name, a path like "/fees/concessions" may stand for another record each time.
  if (later.method === 'PUT' && isSamePath && later.record) return null
  if (isSameCreate(earlier, later)) return null
  if (earlier.method !== 'PATCH' || later.method !== 'PATCH') return 'first'
  if (!isSamePath) return earlier

  const set = membersOf(later)
  const members = Object.entries(membersOf(earlier))
  const shared = members.filter(([name]) => set[name] !== undefined)
  if (shared.some(([name, value]) => isPartial(value) || isPartial(set[name]))) return 'first'
  if (shared.length === members.length) return null
  return { ...earlier, body: Object.fromEntries(members.filter((member) => !shared.includes(member))) }
}

/** Of a record that the service does not have yet, only the newest version counts. */
export const isSameCreate = (earlier: ApiWrite, { method, path, record }: ApiWrite) =>
  method === 'POST' && isRepeatable({ method, record }) && earlier.path === path && earlier.record === record

const membersOf = ({ body }: ApiWrite) => ({ ...(body as Record<string, unknown> | null) })

/** Marks are sent as a list of those that changed: a later list does not replace an earlier one. */
const isPartial = (value: unknown): boolean =>
  Array.isArray(value) ? value.some(isPartial) : typeof value === 'object' && value !== null
