/**
 * Makes a thing again only when its arguments are others. For what pages derive from the cache, which outlives them: a
 * `useMemo` forgets it with each page.
 */
export function rememberLast<Arguments extends readonly unknown[], Result>(make: (...from: Arguments) => Result) {
  let last: { from: Arguments; result: Result } | undefined
  return (...from: Arguments) => {
    if (!last?.from.every((argument, index) => argument === from[index])) last = { from, result: make(...from) }
    return last!.result
  }
}
