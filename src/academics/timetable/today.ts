import { WEEKDAYS } from './bellSchedule.ts'

/** By the clock of this device. */
export const todayWeekdayName = () => WEEKDAYS[(new Date().getDay() + 6) % 7]!
