import { firstCharacters, initialsOf } from '../../core/format/names.ts'
import { makeProfileItemId, type ProfileCustomEntry } from '../../core/institute/profile.ts'

export const newEntry = (): ProfileCustomEntry => ({
  id: makeProfileItemId('entry'),
  heading: '',
  year: '',
  subheading: '',
  fields: [],
})

/**
 * Returns the list with one item changed, or removed if `changes` is null. Finds the item by id, because its position
 * may have changed meanwhile.
 */
export const withItem = <Item extends { id: string }>(items: Item[], id: string, changes: Partial<Item> | null) =>
  items.flatMap((item) => (item.id !== id ? item : changes ? { ...item, ...changes } : []))

/**
 * The content of an item as text, for comparing items. Leaves out the id, because items of older profiles get a new id
 * on every read.
 */
const contentOf = (item: unknown) => JSON.stringify(item, (name, value: unknown) => (name === 'id' ? undefined : value))
const idOf = (item: unknown) => (item as { id?: string }).id

/**
 * Merges the user's list with what a colleague has saved since. If both changed the same item, the user's version wins.
 */
export function withColleagues<Item>(before: Item[], mine: Item[], theirs: Item[]): Item[] {
  const known = new Set(before.map(contentOf))
  const current = new Set(theirs.map(contentOf))
  const kept = mine.filter((item) => current.has(contentOf(item)) || !known.has(contentOf(item)))
  const isKept = (item: Item) =>
    kept.some((other) => contentOf(other) === contentOf(item) || (idOf(item) && idOf(other) === idOf(item)))
  return [...kept, ...theirs.filter((item) => !known.has(contentOf(item)) && !isKept(item))]
}

/** "RI" for Riverside, "GV" for Green Valley High. */
export function instituteInitials(name: string): string {
  const plain = name.trim()
  const initials = /\s/.test(plain) ? initialsOf(plain, 2) : firstCharacters(plain, 2)
  return initials.toUpperCase() || 'IN'
}
