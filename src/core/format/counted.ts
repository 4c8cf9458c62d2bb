import { formatNumber } from './numbers.ts'

/** "1 class", "1,200 classes", "100+ classes" */
export const counted = (count: number | string, one: string, many = `${one}s`) =>
  `${typeof count === 'number' ? formatNumber(count) : count} ${String(count) === '1' ? one : many}`
