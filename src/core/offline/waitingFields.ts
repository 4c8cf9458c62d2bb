import { recordName } from '../api/changes.ts'

export type Fields = Record<string, unknown>

export const isFields = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** The fields of a body under their camelCase names, also in lists of rows. */
export const recordFields = (body: Fields): Fields =>
  Object.fromEntries(Object.entries(body).map(([name, value]) => [recordName(name), rowsOf(value)] as const))

const rowsOf = (value: unknown): unknown =>
  Array.isArray(value) ? value.map((row: unknown) => (isFields(row) ? recordFields(row) : row)) : value
