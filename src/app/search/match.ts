import { soughtWords } from '../../core/format/searchText.ts'
import type { SearchGroup, SearchItem } from './items.ts'

/**
 * The entries in which every typed word occurs: anywhere in the label, or at the start of another word. Names that
 * begin with the text come first.
 */
export function matchGroups(groups: readonly SearchGroup[], text: string): SearchGroup[] {
  const typed = soughtWords(text)
  if (typed.length === 0) return groups.filter(({ items }) => items.length > 0)
  return groups
    .map(({ heading, items }) => ({ heading, items: matchItems(items, typed) }))
    .filter(({ items }) => items.length > 0)
}

function matchItems(items: readonly SearchItem[], typed: readonly string[]) {
  const [first = ''] = typed
  const leading: SearchItem[] = []
  const others: SearchItem[] = []
  for (const item of items) {
    const label = item.label.toLowerCase()
    // A class without its section has no mark before it.
    const isFound = (word: string) =>
      label.includes(word) || item.words.includes(` ${word}`) || item.words.includes(` :${word}`)
    if (!typed.every(isFound)) continue
    if (label.startsWith(first) || label.includes(` ${first}`)) leading.push(item)
    else others.push(item)
  }
  return [...leading, ...others]
}
