/** "09:30" of "09:30:00". */
export const clockLabel = (time: string | null | undefined) => time?.trim().slice(0, 5) ?? ''
