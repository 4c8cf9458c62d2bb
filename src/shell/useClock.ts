import { useSyncExternalStore } from 'react'
import { todayInTimeZone, toUtcDateKey } from '../core/format/dates.ts'
import { currentDate, subscribeClock } from '../core/timing/clock.ts'

/** Checks the time every minute, because offices leave pages open overnight. */
function followMinutes(onChange: () => void) {
  const timer = setInterval(onChange, 60_000)
  const stop = subscribeClock(onChange)
  return () => {
    clearInterval(timer)
    stop()
  }
}

const readToday = () => todayInTimeZone()
const readUtcToday = () => toUtcDateKey()
const readHour = () => currentDate().getHours()

/** The current day at the institute. Changes at midnight. */
export const useToday = () => useSyncExternalStore(followMinutes, readToday)

/** The current day in UTC, the default date of attendance registers and payments. */
export const useUtcToday = () => useSyncExternalStore(followMinutes, readUtcToday)

export const useHour = () => useSyncExternalStore(followMinutes, readHour)
