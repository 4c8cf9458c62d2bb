import { formatWeekday } from '../../core/format/dates.ts'
import { useToday } from '../../shell/useClock.ts'

/** Today's weekday in the device's time zone: "Monday". */
export const useTodayWeekday = () => formatWeekday(useToday())
