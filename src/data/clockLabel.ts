/** "09:30:00" → "09:30" */
export const clockLabel = (time: string | null | undefined) => time?.trim().slice(0, 5) ?? ''
