import { searchFor, singleSpaced } from '../../../core/format/searchText.ts'

export interface SearchOption {
  value: string
  label: string
  /** The text that is searched. */
  text: string
}

/**
 * Returns the options that match the search. Those whose text begins with the search come first: Leela Gupta herself,
 * then the mother of Leela Gupta.
 */
export function findOptions<Option extends SearchOption>(options: readonly Option[], typed: string): Option[] {
  const isFound = searchFor(typed)
  const found = options.filter(({ text }) => isFound([text]))
  const start = singleSpaced(typed).toLowerCase()
  const begins = ({ text }: Option) => Number(singleSpaced(text).toLowerCase().startsWith(start))
  return start ? found.toSorted((one, other) => begins(other) - begins(one)) : found
}
