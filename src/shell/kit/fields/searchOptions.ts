import { searchFor } from '../../../core/format/searchText.ts'

export interface SearchOption {
  value: string
  label: string
  /** What finds it. */
  text: string
}

export function findOptions<Option extends SearchOption>(options: readonly Option[], typed: string): Option[] {
  const isFound = searchFor(typed)
  return options.filter(({ text }) => isFound([text]))
}
