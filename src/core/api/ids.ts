import { wireName } from './changes.ts'

const UUID = /^[0-9a-f]{8}-[0-9a-f]{4}-[1-5][0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/i

export function isUuid(value: unknown): value is string {
  return typeof value === 'string' && UUID.test(value.trim())
}

/**
 * Returns the trimmed id. Throws an error with the parameter's name when the id is invalid, before any request is sent.
 */
export function requireUuid(value: unknown, wireName: string): string {
  if (!isUuid(value)) throw new Error(`${wireName} must be a valid UUID`)
  return value.trim()
}

/** `requireUuid` for several ids, given under their camelCase names: `{ classId, sectionId }`. */
export const requireUuids = <Ids extends Record<string, string>>(ids: Ids) =>
  Object.fromEntries(Object.entries(ids).map(([name, id]) => [name, requireUuid(id, wireName(name))])) as Ids

/** Like `requireUuid`, for a filter that may be absent. */
export function optionalUuid(value: string | null | undefined, wireName: string): string | undefined {
  return value ? requireUuid(value, wireName) : undefined
}
