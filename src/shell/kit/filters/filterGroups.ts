import type { DateKey } from '../../../core/format/dates.ts'
import { formatDateFieldDisplay } from '../dates/dateText.ts'

/** One filter of a list, as its screen describes it. The screen keeps the value. */
export interface FilterGroup {
  id: string
  label: string
  kind?: 'list' | 'date' | 'text'
  value: string
  /** The values to choose from, for a filter of the kind "list". */
  options?: readonly { value: string; label: string; disabled?: boolean }[]
  /** Values that mean "no filter". Clearing the filter sets the first. */
  clearValues?: readonly string[]
  onChange: (value: string) => void
  /** `min` and `max` are the earliest and latest day to choose, for a filter of the kind "date". */
  min?: DateKey
  max?: DateKey
  /** Placeholder of the text box, for a filter of the kind "text". */
  placeholder?: string
}

/**
 * Creates the filters of a screen that offer a list of options, where "all" means no filter:
 * `const list = listFilters(filters, setFilters)`, then `list('route', 'Route', 'All routes', routes)`.
 */
export const listFilters =
  <Filters extends Record<keyof Filters, string>>(filters: Filters, setFilters: (changes: Partial<Filters>) => void) =>
  (id: keyof Filters & string, label: string, all: string, options: FilterGroup['options'] = []): FilterGroup => ({
    id,
    label,
    value: filters[id],
    options: [{ value: 'all', label: all }, ...options],
    onChange: (value) => setFilters({ [id]: value } as Partial<Filters>),
  })

const isList = ({ kind = 'list' }: FilterGroup) => kind === 'list'

export function isFilterActive(group: FilterGroup): boolean {
  return isList(group) ? !(group.clearValues ?? ['all', '']).includes(group.value) : group.value.trim() !== ''
}

export function filterChipText({ kind = 'list', value, options }: FilterGroup): string {
  if (kind === 'date') return formatDateFieldDisplay(value)
  return (kind === 'list' && options?.find((option) => option.value === value)?.label) || value
}

export function filterClearValue(group: FilterGroup): string {
  return group.clearValues?.[0] ?? (isList(group) ? 'all' : '')
}

/** Calls `onChange` only for filters that are set. */
export function clearAllFilters(groups: readonly FilterGroup[]) {
  for (const group of groups) {
    const clear = filterClearValue(group)
    if (group.value !== clear) group.onChange(clear)
  }
}
