let collator: Intl.Collator | undefined

/** Compares texts with their numbers: "Class 9" comes before "Class 10". */
export function inNumericOrder(one: string, other: string): number {
  // Created on first use, so that it does not slow down the start.
  collator ??= new Intl.Collator(undefined, { numeric: true, sensitivity: 'base' })
  return collator.compare(one, other)
}
