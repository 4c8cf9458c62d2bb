/** Data that applicants entered in other portals: any field may be missing or have another type. */
type FreeForm = Record<string, unknown>

const sectionOf = (source: unknown, name: string): FreeForm => {
  const section: unknown = typeof source === 'object' && source !== null ? (source as FreeForm)[name] : null
  return typeof section === 'object' && section !== null ? (section as FreeForm) : {}
}

/** The first of the fields that holds a text; "" when none does. */
export function firstText(source: unknown, ...names: string[]): string {
  if (typeof source !== 'object' || source === null) return ''
  for (const name of names) {
    const value = (source as FreeForm)[name]
    if (typeof value === 'string' && value.trim()) return value.trim()
  }
  return ''
}

/** The named fields of a section as texts. */
export const textsOf = <Name extends string>(source: unknown, section: string, ...names: Name[]) =>
  Object.fromEntries(names.map((name) => [name, firstText(sectionOf(source, section), name)])) as Record<Name, string>
