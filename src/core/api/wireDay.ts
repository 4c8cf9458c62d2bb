import { type DateKey, parseDateToIso } from '../format/dates.ts'

/** A day in any form that people write; null for a blank one. Throws, before any request, when there is no such day. */
export function wireDay(text: string | null | undefined, wireName: string): DateKey | null {
  const written = text?.trim()
  if (!written) return null
  const day = parseDateToIso(written)
  if (!day) throw new Error(`${wireName} must be YYYY-MM-DD (got "${written}")`)
  return day
}
