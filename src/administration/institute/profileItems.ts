import { firstCharacters, initialsOf } from '../../core/format/names.ts'
import { makeProfileItemId, type ProfileCustomEntry } from '../../core/institute/profile.ts'

export const newEntry = (): ProfileCustomEntry => ({
  id: makeProfileItemId('entry'),
  heading: '',
  year: '',
  subheading: '',
  fields: [],
})

/** Changes go by id: what stands where may have changed meanwhile. Null takes an item out. */
export const withItem = <Item extends { id: string }>(items: Item[], id: string, changes: Partial<Item> | null) =>
  items.flatMap((item) => (item.id !== id ? item : changes ? { ...item, ...changes } : []))

/** "RI" for Riverside, "GV" for Green Valley High. */
export function instituteInitials(name: string): string {
  const plain = name.trim()
  const initials = /\s/.test(plain) ? initialsOf(plain, 2) : firstCharacters(plain, 2)
  return initials.toUpperCase() || 'IN'
}
