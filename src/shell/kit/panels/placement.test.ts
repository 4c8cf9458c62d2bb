import { expect, test } from 'vitest'
import { placePanel } from './floating.ts'

const field = (top: number, left = 100) => ({ top, bottom: top + 40, left, right: left + 200 })
const list = { width: 200, height: 900 }
const calendar = { width: 300, height: 340 }

test.each([
  ['hangs below its field', field(100), list, 600, { top: 144, maxHeight: 280 }],
  ['stands on it where only there is room', field(400), list, 540, { bottom: 144, maxHeight: 280 }],
  ['stays below where above is no better', field(100), list, 290, { top: 144, maxHeight: 138 }],
  ['hangs below while all of it has room there', field(400), { width: 200, height: 80 }, 540, { top: 444 }],
  ['keeps a usable height in a tiny window', field(60), list, 160, { top: 104, maxHeight: 120 }],
  ['moves left at the right edge', field(10, 700), list, 900, { left: 592 }],
])('a list %s', (_, anchor, panel, height, expected) => {
  expect(placePanel(anchor, panel, { width: 800, height }, { limit: 280 })).toMatchObject(expected)
})

test('a calendar covers its field rather than scroll', () => {
  const viewport = { width: 800, height: 600 }
  expect(placePanel(field(280), calendar, viewport, { mayCover: true })).toMatchObject({ top: 252, maxHeight: 584 })
  expect(placePanel(field(100), calendar, viewport, { mayCover: true })).toMatchObject({ top: 144 })
})

test('the menu of a row aligns with the right edge of its button, also above a phone keyboard', () => {
  const menu = { width: 176, height: 220 }
  const button = (top: number, right: number) => ({ top, bottom: top + 32, left: right - 32, right })
  const viewport = { width: 1000, height: 600, covered: 300 }
  expect(placePanel(button(550, 980), menu, viewport, { atEnd: true })).toMatchObject({ bottom: 354, left: 804 })
  expect(placePanel(button(150, 100), menu, viewport, { atEnd: true })).toMatchObject({ top: 186, left: 8 })
})
