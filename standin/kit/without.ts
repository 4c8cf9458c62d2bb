/** A copy of the record without these fields, for example to send it to clients. */
export function without<T extends object, Name extends keyof T>(record: T, ...names: Name[]): Omit<T, Name> {
  const rest = { ...record }
  for (const name of names) delete rest[name]
  return rest
}
