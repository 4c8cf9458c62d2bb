/**
 * Returns a function that remembers the last result of `make`, and calls `make` again only for other arguments. For
 * values that pages derive from the query cache: `useMemo` would forget them when the page closes.
 */
export function rememberLast<Arguments extends readonly unknown[], Result>(make: (...from: Arguments) => Result) {
  let last: { from: Arguments; result: Result } | undefined
  return (...from: Arguments) => {
    if (!last?.from.every((argument, index) => argument === from[index])) last = { from, result: make(...from) }
    return last!.result
  }
}
