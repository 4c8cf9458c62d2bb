import { type DateKey, parseDateToIso } from '../format/dates.ts'

/** Converts a typed date to "2026-06-05"; null when it is blank. Throws when there is no such day. */
export function wireDay(text: string | null | undefined, wireName: string): DateKey | null {
  const written = text?.trim()
  if (!written) return null
  const day = parseDateToIso(written)
  if (!day) throw new Error(`${wireName} must be YYYY-MM-DD (got "${written}")`)
  return day
}
