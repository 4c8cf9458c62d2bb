/** A record as it goes out, when it keeps more than it tells. */
export function without<T extends object, Name extends keyof T>(record: T, ...names: Name[]): Omit<T, Name> {
  const rest = { ...record }
  for (const name of names) delete rest[name]
  return rest
}
