import { type ApiWrite, isRepeatable } from '../api/write.ts'

const THROUGH_FIRST_ID = /^.*?\/[0-9a-f]{8}(?:-[0-9a-f]{4}){3}-[0-9a-f]{12}(?![^/?])/i

/**
 * Returns the name or path of the record that the write changes: "/api/v1/students/<id>" for
 * "/api/v1/students/<id>/notes". Changes of the same record are sent in order. Null for a create, which has no earlier
 * changes.
 */
export function recordOf({ method, path, record }: ApiWrite): string | null {
  return record ?? THROUGH_FIRST_ID.exec(path)?.[0] ?? (method === 'POST' ? null : path)
}

/**
 * What remains of an earlier change once a later one of the same record is done: null for nothing, the earlier change
 * as it is, or only the fields that the later one does not set. "first" when the earlier change must be sent before the
 * later one.
 */
export function remainderAfter<Earlier extends ApiWrite>(earlier: Earlier, later: ApiWrite): Earlier | null | 'first' {
  const isSamePath = earlier.path === later.path
  if (later.method === 'DELETE' && (isSamePath || earlier.path.startsWith(`${later.path}/`))) return null
  // Without `record`, a path like "/fees/concessions" may mean a different record each time.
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

/** True when both writes POST the same `record`, so that only the later version has to be sent. */
export const isSameCreate = (earlier: ApiWrite, { method, path, record }: ApiWrite) =>
  method === 'POST' && isRepeatable({ method, record }) && earlier.path === path && earlier.record === record

const membersOf = ({ body }: ApiWrite) => ({ ...(body as Record<string, unknown> | null) })

/**
 * True for objects and lists of objects. They may hold only what changed, such as some marks of a sheet, so a later
 * value does not replace an earlier one.
 */
const isPartial = (value: unknown): boolean =>
  Array.isArray(value) ? value.some(isPartial) : typeof value === 'object' && value !== null
