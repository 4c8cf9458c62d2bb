import { WEEKDAYS } from './bellSchedule.ts'

/** Today's weekday in the device's time zone. */
export const todayWeekdayName = () => WEEKDAYS[(new Date().getDay() + 6) % 7]!
