/** "1 class", "2 classes", "100+ classes" */
export const counted = (count: number | string, one: string, many = `${one}s`) =>
  `${count} ${String(count) === '1' ? one : many}`
