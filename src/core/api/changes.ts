type WireName<Name> = Name extends `${infer First}${infer Rest}`
  ? `${First extends Lowercase<First> ? First : `_${Lowercase<First>}`}${WireName<Rest>}`
  : ''

type Wire<Fields> = { [Name in keyof Fields as WireName<Name>]: Fields[Name] }

/** "firstName" → "first_name" */
export const wireName = (name: string) => name.replaceAll(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`)

/** "first_name" → "firstName" */
export const recordName = (wireName: string) =>
  wireName.replaceAll(/_(.)/g, (_, letter: string) => letter.toUpperCase())

/**
 * The fields under their snake_case names. Nested records have to be converted one by one: `rows.map((row) =>
 * toWire(row))`.
 */
export const toWire = <Fields extends object>(fields: Fields) =>
  Object.fromEntries(Object.entries(fields).map(([name, value]) => [wireName(name), value])) as Wire<Fields>

/** Returns the fields for the body of a PATCH, without undefined ones. Null stays, because it empties a field. */
export function changedFields<Fields extends object>(fields: Fields): Partial<Fields> {
  const given = Object.entries(fields).filter(([, value]) => value !== undefined)
  if (given.length === 0) throw new Error('At least one field is required')
  return Object.fromEntries(given) as Partial<Fields>
}

/** Returns `rule(value)`, or undefined if the value is undefined. Null is passed to `rule` like any other value. */
export const given = <Value, Result>(value: Value | undefined, rule: (value: Value) => Result) =>
  value === undefined ? undefined : rule(value)
