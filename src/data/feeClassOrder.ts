import { inNumericOrder } from '../core/format/inNumericOrder.ts'
import { classNumber } from './classNames.ts'

const numberOf = (label: string) => {
  const [year = label] = /(1st|2nd|3rd|4th)\s*year/i.exec(label) ?? []
  return Number(/\d+/.exec(year)?.[0] ?? classNumber(label) ?? Infinity)
}

const prefixOf = (label: string) =>
  label
    .replace(/[\d.].*/s, '')
    .trim()
    .toLowerCase()

/** "Class 4", "Class 10", "Grade 10", "LKG": the number counts first, and classes without one come last. */
export const compareClassLabels = (a: string, b: string): number =>
  Math.sign(numberOf(a) - numberOf(b)) || inNumericOrder(prefixOf(a), prefixOf(b)) || inNumericOrder(a, b)
