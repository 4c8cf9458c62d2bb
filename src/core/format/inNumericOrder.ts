let collator: Intl.Collator | undefined

/** Sorts texts as people count: "Class 9" comes before "Class 10". */
export function inNumericOrder(one: string, other: string): number {
  // Built at its first use: no start waits for it.
  collator ??= new Intl.Collator(undefined, { numeric: true, sensitivity: 'base' })
  return collator.compare(one, other)
}
