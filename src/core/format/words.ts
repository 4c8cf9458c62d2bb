export const sentenceCase = (text: string) => text.charAt(0).toUpperCase() + text.slice(1)

/** "Prefer not to say", for the stored word "prefer_not_to_say". */
export const wordLabel = (stored: string | null | undefined) =>
  stored ? sentenceCase(stored.replaceAll('_', ' ')) : '—'
