import type { RecordsName } from '../world.ts'
import { invalid } from './refusal.ts'

/** Lets fields check that ids in a body belong to the same institute. */
export interface BodyScope {
  owns: (records: RecordsName, id: string) => boolean
  /** Fields that are read separately, so they do not count as unknown. */
  besides?: readonly string[]
}

const absent = Symbol('absent')
const withoutOthers = ({ owns }: BodyScope): BodyScope => ({ owns })

/** Reads one value of a body, or throws a `Wrong` with the reason. */
interface Field<T, Optional extends boolean = false> {
  read: (value: unknown, scope: BodyScope) => T
  optional: Optional
  fallback: T | typeof absent
  /** Can only be set when the record is created. */
  fixed?: true
}
// biome-ignore lint/suspicious/noExplicitAny: a shape mixes fields of all types
export type Shape = Record<string, Field<any, boolean>>

type OptionalKey<S extends Shape> = { [K in keyof S]: S[K] extends Field<unknown, true> ? K : never }[keyof S]
type Value<F> = F extends Field<infer T, boolean> ? T : never
type Flat<T> = { [K in keyof T]: T[K] }
export type Body<S extends Shape> = Flat<
  { [K in Exclude<keyof S, OptionalKey<S>>]: Value<S[K]> } & { [K in OptionalKey<S>]?: Value<S[K]> }
>

class Wrong extends Error {}

const field = <T>(read: Field<T>['read']): Field<T> => ({ read, optional: false, fallback: absent })

function wrong(reason: string): never {
  throw new Wrong(reason)
}

/** Text without surrounding blanks; not blank unless `min` is 0. */
export const text = ({ min = 1, max = 10_000, form }: { min?: number; max?: number; form?: RegExp } = {}) =>
  field((value) => {
    if (typeof value !== 'string') wrong('must be a text')
    const trimmed = value.trim()
    if (trimmed.length < min) wrong(min === 1 ? 'must not be blank' : `needs at least ${min} characters`)
    if (trimmed.length > max) wrong(`may have at most ${max} characters`)
    if (form && !form.test(trimmed)) wrong('has the wrong form')
    return trimmed
  })

/** A secret such as a password. It is not trimmed, because blanks are part of it. */
export const secret = (form: RegExp, reason: string) =>
  field((value) => (typeof value === 'string' && form.test(value) ? value : wrong(reason)))

export const oneOf = <const T extends string>(...values: T[]) =>
  field((value) => values.find((known) => known === value) ?? wrong(`must be one of ${values.join(', ')}`))

export const whole = ({ min = 0, max = Number.MAX_SAFE_INTEGER } = {}) =>
  field((value) =>
    typeof value === 'number' && Number.isInteger(value) && value >= min && value <= max
      ? value
      : wrong(`must be a whole number from ${min}${max === Number.MAX_SAFE_INTEGER ? '' : ` to ${max}`}`),
  )

export const decimal = ({ min, max }: { min: number; max: number }) =>
  field((value) =>
    typeof value === 'number' && value >= min && value <= max ? value : wrong(`must be a number from ${min} to ${max}`),
  )

export const flag = field((value) => (typeof value === 'boolean' ? value : wrong('must be true or false')))

/** An existing day, such as "2026-06-05". */
export const day = field((value) => (isDay(value) ? value : wrong('must be a date such as 2026-06-05')))

/** A time with a time zone, converted to UTC so that times can be compared as text. */
export const moment = field((value) =>
  typeof value === 'string' && /^\d{4}-\d\d-\d\dT.*(Z|[+-]\d\d:\d\d)$/.test(value) && !Number.isNaN(Date.parse(value))
    ? new Date(value).toISOString()
    : wrong('must be a time such as 2026-06-05T09:30:00.000Z'),
)

/** "09:30"; seconds are accepted and dropped. */
export const clock = field((value) =>
  typeof value === 'string' && /^([01]\d|2[0-3]):[0-5]\d(:[0-5]\d)?$/.test(value)
    ? value.slice(0, 5)
    : wrong('must be a time of day such as 09:30'),
)

export const id = field((value) => (isId(value) ? value : wrong('must be a valid id')))

/** The id of a record of the same institute. */
export const idOf = (records: RecordsName) =>
  field((value, scope) => {
    if (!isId(value)) wrong('must be a valid id')
    return scope.owns(records, value) ? value : wrong('names no record of this institute')
  })

export const list = <T>(item: Field<T>) =>
  field((value, scope) =>
    Array.isArray(value) ? value.map((entry) => item.read(entry, scope)) : wrong('must be a list'),
  )

export const object = <S extends Shape>(shape: S) => field((value, scope) => readObject(value, shape, scope))

/** An object whose field names are not converted to snake_case. It is checked, but stored as sent. */
export const checked = <S extends Shape>(shape: S) =>
  field((value, scope) => {
    readObject(value, shape, scope, { wire: (name) => name, takesMore: true })
    return value as Body<S> & Record<string, unknown>
  })

/** An object with free keys and values of one kind. */
export const mapOf = <T>(item: Field<T>) =>
  field((value, scope): Record<string, T> => {
    const entries = Object.entries(free.read(value, scope))
    return Object.fromEntries(entries.map(([key, entry]) => [key, item.read(entry, scope)]))
  })

/** Any value, stored as sent. */
export const anything = field((value) => value)

/** Any object, stored as sent. */
export const free = field((value) =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
    ? (value as Record<string, unknown>)
    : wrong('must be an object'),
)

/** Keeps only the last ten digits: "+91 90000 01234" becomes 9000001234. */
export const phone = field((value) => {
  const digits = typeof value === 'string' ? phoneDigits(value) : ''
  return digits.length === 10 ? digits : wrong('needs ten digits')
})

export const email = field((value) =>
  typeof value === 'string' && /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(value.trim())
    ? value.trim().toLowerCase()
    : wrong('must be an e-mail address'),
)

export const nullable = <T, O extends boolean>({ read, optional, fallback }: Field<T, O>): Field<T | null, O> => ({
  read: (value, scope) => (value === null ? null : read(value, scope)),
  optional,
  fallback,
})

export const optional = <T>({ read }: Field<T>): Field<T, true> => ({ read, optional: true, fallback: absent })

/** A field with a default value, which a create may leave out. */
export const orElse = <T, F extends T>({ read }: Field<T>, fallback: F): Field<T> => ({
  read,
  optional: false,
  fallback,
})

/** A list for which `null` means empty. */
export const clearable = <T>({ read, ...rest }: Field<T[]>): Field<T[]> => ({
  ...rest,
  read: (value, scope) => (value === null ? [] : read(value, scope)),
})

/** A field that cannot be changed after the record is created. */
export const fixed = <T, O extends boolean>(entry: Field<T, O>): Field<T, O> => ({ ...entry, fixed: true })

export const phoneDigits = (value: string) => value.replace(/\D/g, '').slice(-10)

export const isId = (value: unknown): value is string =>
  typeof value === 'string' && /^[\da-f]{8}-[\da-f]{4}-[1-5][\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/.test(value)

export const isDay = (value: unknown): value is string =>
  typeof value === 'string' &&
  /^\d{4}-\d\d-\d\d$/.test(value) &&
  !Number.isNaN(Date.parse(value)) &&
  new Date(value).toISOString().startsWith(value)

/** The name of a field in requests and responses: `firstName` becomes `first_name`. */
export const wireName = (name: string) => name.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`)

function readObject<S extends Shape>(
  value: unknown,
  shape: S,
  scope: BodyScope,
  { partly = false, wire: nameOf = wireName, takesMore = false } = {},
): Body<S> {
  if (typeof value !== 'object' || value === null || Array.isArray(value)) wrong('must be an object')
  const source = value as Record<string, unknown>
  const result: Record<string, unknown> = {}
  const names = [...Object.keys(shape).map(nameOf), ...(scope.besides ?? [])]
  // Reject unknown fields. If a misspelt one were ignored, the client would believe it saved.
  const unknown = takesMore ? [] : Object.keys(source).filter((name) => !names.includes(name))
  const reasons: Record<string, string> = Object.fromEntries(unknown.map((name) => [name, 'is unknown']))
  for (const [name, entry] of Object.entries(shape)) {
    const wire = nameOf(name)
    if (partly && entry.fixed) {
      if (source[wire] !== undefined) reasons[wire] = 'cannot be changed'
      continue
    }
    if (source[wire] === undefined) {
      if (partly || entry.optional) continue
      if (entry.fallback === absent) reasons[wire] = 'is missing'
      else result[name] = entry.fallback
      continue
    }
    try {
      result[name] = entry.read(source[wire], withoutOthers(scope))
    } catch (error) {
      if (!(error instanceof Wrong)) throw error
      reasons[wire] = error.message
    }
  }
  if (Object.keys(reasons).length > 0) throw invalid(reasons)
  return result as Body<S>
}

function readTop<S extends Shape>(value: unknown, shape: S, scope: BodyScope, partly: boolean): Body<S> {
  try {
    return readObject(value, shape, scope, { partly })
  } catch (error) {
    throw error instanceof Wrong ? invalid(`The body ${error.message}.`) : error
  }
}

/** A whole body: every field must be there, unless it is optional or has a fallback. */
export const readBody = <S extends Shape>(value: unknown, shape: S, scope: BodyScope) =>
  readTop(value, shape, scope, false)

/** A change: a missing field stays as it is. */
export const readChange = <S extends Shape>(value: unknown, shape: S, scope: BodyScope) =>
  readTop(value, shape, scope, true) as Partial<Body<S>>
