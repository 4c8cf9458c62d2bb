import { WEEKDAYS } from './bellSchedule.ts'

/** In the device's time zone. */
export const todayWeekdayName = () => WEEKDAYS[(new Date().getDay() + 6) % 7]!
