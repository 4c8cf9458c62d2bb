/** Array methods that every supported browser has, because `app/first-script.js` adds those that Chrome 109 lacks. */
interface NewerArrayMethods<T> {
  findLast<Found extends T>(matches: (item: T, index: number) => item is Found): Found | undefined
  findLast(matches: (item: T, index: number) => unknown): T | undefined
  findLastIndex(matches: (item: T, index: number) => unknown): number
  toReversed(): T[]
  toSorted(compare?: (one: T, other: T) => number): T[]
  toSpliced(start: number, deleteCount: number, ...items: T[]): T[]
}

interface Array<T> extends NewerArrayMethods<T> {}
interface ReadonlyArray<T> extends NewerArrayMethods<T> {}
