/** 1, 2, 3 … */
export const numbersUpTo = (last: number) => Array.from({ length: last }, (_, index) => index + 1)
