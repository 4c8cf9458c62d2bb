import type { DateKey } from '../core/format/dates.ts'

/** Festivals with a fixed date, by month and day. */
const FIXED: Record<string, string> = {
  '01-01': 'New Year',
  '01-14': 'Sankranti',
  '01-26': 'Republic Day',
  '08-15': 'Independence Day',
  '10-02': 'Gandhi Jayanti',
  '12-25': 'Christmas',
}

/** Festivals that follow the lunar calendar, with their dates from 2024 to 2028. */
const DATED: Record<string, readonly DateKey[]> = {
  Ugadi: ['2024-04-09', '2025-03-30', '2026-03-19', '2027-04-08', '2028-03-26'],
  'Vinayaka Chaviti': ['2024-09-07', '2025-08-27', '2026-09-14', '2027-09-04', '2028-08-23'],
  Dasara: ['2024-10-12', '2025-10-02', '2026-10-20', '2027-10-09', '2028-09-27'],
  Diwali: ['2024-11-01', '2025-10-20', '2026-11-08', '2027-10-29', '2028-10-17'],
}

const LABELS = new Map([
  ...Object.entries(FIXED),
  ...Object.entries(DATED).flatMap(([label, days]) => days.map((day) => [day, label] as const)),
])

/** Names of the festivals for which `DATED` has no date in this year. */
export const festivalsWithoutDate = (year: string) =>
  Object.keys(DATED).filter((label) => !DATED[label]?.some((day) => day.startsWith(year)))

/** The name of the festival on this day; null if there is none. */
export const festivalLabel = (date: DateKey) => LABELS.get(date) ?? LABELS.get(date.slice(5)) ?? null
