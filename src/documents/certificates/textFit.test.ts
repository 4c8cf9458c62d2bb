import { expect, test, vi } from 'vitest'
import { shrinkToFit } from './textFit.ts'

/** Stands in for the canvas context. Each letter is half as wide as it is high. */
const pen = { measureText: ({ length }: string) => ({ width: length * 50 }) }
vi.stubGlobal('document', { createElement: () => ({ getContext: () => pen }) })

test.each([
  ['a name that fits on one line', 'Asha Rao', 40, 1],
  ['a name on two lines where the box has room for them', 'Asha Lakshmi Krishnamurthy', 80, 1],
  ['the same where there is room for one', 'Asha Lakshmi Krishnamurthy', 40, 0.75],
  ['one line in a box that is lower than its own text', 'Asha Rao', 5, 1],
  ['one word that is wider than the box', 'Lakshminarayanasubramaniam', 80, 0.75],
])('%s', (_, name, height, scale) => {
  expect(shrinkToFit(name, { width: 300, height, fontSize: 30 })).toBeCloseTo(scale)
})
