import { expect, test, vi } from 'vitest'
import { clearAllFilters, type FilterGroup, filterChipText, isFilterActive } from './filterGroups.ts'

const filter = (group: Partial<FilterGroup>): FilterGroup => ({
  id: 'status',
  label: 'Status',
  value: 'all',
  onChange: vi.fn(),
  ...group,
})

test.each([
  ['a list on "all"', {}, false],
  ['a list on one of its values', { value: 'hold' }, true],
  ['a list on its own clear value', { value: 'active', clearValues: ['active'] }, false],
  ['a text of blanks', { kind: 'text', value: '  ' }, false],
  ['a date', { kind: 'date', value: '2026-03-05' }, true],
] as const)('%s filters: %j', (_, group, active) => {
  expect(isFilterActive(filter(group))).toBe(active)
})

test('a chip shows the label of the chosen value, else the value itself', () => {
  const options = [{ value: 'hold', label: 'On hold' }]
  expect(filterChipText(filter({ value: 'hold', options }))).toBe('On hold')
  expect(filterChipText(filter({ value: 'gone', options }))).toBe('gone')
})

test('"Clear all" calls only the filters that are set', () => {
  const [untouched, set, empty] = [filter({}), filter({ value: 'hold' }), filter({ kind: 'date', value: '' })]
  clearAllFilters([untouched, set, empty])
  expect(set.onChange).toHaveBeenCalledExactlyOnceWith('all')
  expect(untouched.onChange).not.toHaveBeenCalled()
  expect(empty.onChange).not.toHaveBeenCalled()
})
