import { festivalsWithoutDate } from './festivals.ts'
import { useHolidayRules } from './holidayRules.ts'

/** Says which festivals the holidays of a year lack, because the working days count them too. */
export function MissingFestivals({ year }: { year: string }) {
  const { festivals } = useHolidayRules()
  const missing = festivals ? festivalsWithoutDate(year) : []
  if (missing.length === 0) return null
  return (
    <p className="tv-text-small tv-muted">
      Not yet among the holidays of {year}: {missing.join(', ')}. Add their dates yourself.
    </p>
  )
}
