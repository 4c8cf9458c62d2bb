import { searchFor } from '../../core/format/searchText.ts'

export interface SearchOption {
  value: string
  label: string
  /** What finds it. */
  text: string
}

export function findOptions(options: readonly SearchOption[], typed: string) {
  const isFound = searchFor(typed)
  return options.filter(({ text }) => isFound([text]))
}
