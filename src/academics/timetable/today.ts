import { useToday } from '../../shell/useClock.ts'
import { WEEKDAYS } from './bellSchedule.ts'

/** Today's weekday: "Monday". */
export function useTodayWeekday() {
  // The date is parsed as UTC midnight. `getUTCDay` begins with Sunday, which is the last of `WEEKDAYS`.
  const day = new Date(useToday()).getUTCDay()
  return WEEKDAYS.at(day - 1)!
}
