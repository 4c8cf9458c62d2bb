import { expect, test } from 'vitest'
import { placeFiltersMenu } from './filtersPlacement.ts'
import { placeRowMenu } from './rowMenuPlacement.ts'
import { placeSelectList } from './selectPlacement.ts'

const field = (top: number, bottom: number, left = 100, width = 200) => ({ top, bottom, left, width })
test.each([
  ['opens above where there is more room', field(400, 440), 540, { bottom: 144, maxHeight: 280 }],
  ['stays below where above is no better', field(100, 140), 290, { top: 144, maxHeight: 138 }],
  ['keeps a usable height in a tiny window', field(60, 100), 160, { top: 104, maxHeight: 120 }],
  ['is never narrower than its options need', field(10, 50, 100, 80), 900, { width: 140, left: 100 }],
  ['moves left at the right edge', field(10, 50, 700, 80), 900, { left: 632 }],
])('the list of a select %s', (_, trigger, height, expected) => {
  expect(placeSelectList(trigger, { width: 800, height })).toMatchObject(expected)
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
