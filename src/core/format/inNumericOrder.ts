/** Sorts texts as people count: "Class 9" comes before "Class 10". */
export const inNumericOrder = new Intl.Collator(undefined, { numeric: true, sensitivity: 'base' }).compare
