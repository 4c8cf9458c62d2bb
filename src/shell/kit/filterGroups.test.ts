import { expect, test, vi } from 'vitest'
import { clearAllFilters, type FilterGroup, filterChipText, isFilterActive } from './filterGroups.ts'
import { placeFiltersMenu } from './filtersPlacement.ts'
import { placeRowMenu } from './rowMenuPlacement.ts'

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

test('"Clear all" reports only to filters that change by it', () => {
  const [untouched, set, empty] = [filter({}), filter({ value: 'hold' }), filter({ kind: 'date', value: '' })]
  clearAllFilters([untouched, set, empty])
  expect(set.onChange).toHaveBeenCalledExactlyOnceWith('all')
  expect(untouched.onChange).not.toHaveBeenCalled()
  expect(empty.onChange).not.toHaveBeenCalled()
})

test('with 450 px to its right the filters menu turns left for a calendar, not for a list', () => {
  const trigger = { left: 542, right: 642, top: 64, bottom: 100 }
  const viewport = { width: 1000, height: 800 }
  expect(placeFiltersMenu(trigger, viewport, false)).toMatchObject({ left: 542, paneLeft: 726 })
  expect(placeFiltersMenu(trigger, viewport, true)).toMatchObject({ left: 462, paneLeft: 170 })
})

test('near the lower edge the filters menu stands on its button', () => {
  const viewport = { width: 390, height: 800 }
  const menuAt = (top: number) => placeFiltersMenu({ left: 12, right: 102, top, bottom: top + 32 }, viewport, false)
  expect(menuAt(100)).toMatchObject({ edge: { top: 138 }, maxHeight: 650 })
  expect(menuAt(700)).toMatchObject({ edge: { bottom: 106 }, maxHeight: 682 })
})

test('the menu of the last row opens above its button', () => {
  const size = { menuWidth: 176, menuHeight: 220, gap: 4 }
  const viewport = { width: 1000, height: 600 }
  expect(placeRowMenu({ top: 550, bottom: 582, right: 980 }, viewport, size)).toEqual({ top: 326, left: 804 })
  expect(placeRowMenu({ top: 150, bottom: 182, right: 100 }, viewport, size)).toEqual({ top: 186, left: 8 })
})
