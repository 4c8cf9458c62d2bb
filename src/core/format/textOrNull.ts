/** The trimmed text; null when it is empty. */
export const textOrNull = (text: string | null | undefined) => text?.trim() || null
