/** A text without the blanks around it; null when nothing is left. */
export const textOrNull = (text: string | null | undefined) => text?.trim() || null
