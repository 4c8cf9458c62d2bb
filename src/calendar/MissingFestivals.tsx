import { festivalsWithoutDate } from './festivals.ts'
import { useHolidayRules } from './holidayRules.ts'

/** Names the festivals without a known date in the year, which count as working days until somebody adds them. */
export function MissingFestivals({ year }: { year: string }) {
  const { festivals } = useHolidayRules()
  const missing = festivals ? festivalsWithoutDate(year) : []
  if (missing.length === 0) return null
  return (
    <p className="tv-text-small tv-muted">
      Without an automatic date in {year}: {missing.join(', ')}. Add them yourself.
    </p>
  )
}
