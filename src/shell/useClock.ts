import { useSyncExternalStore } from 'react'
import { instituteMinute, todayInTimeZone, toUtcDateKey } from '../core/format/dates.ts'
import { currentDate, currentTime, subscribeClock } from '../core/timing/clock.ts'
import { MINUTE_MS } from '../core/timing/durations.ts'

/** Checks the time every minute, because offices leave pages open overnight. */
function followMinutes(onChange: () => void) {
  const timer = setInterval(onChange, MINUTE_MS)
  const stop = subscribeClock(onChange)
  return () => {
    clearInterval(timer)
    stop()
  }
}

const readToday = () => todayInTimeZone()
const readUtcToday = () => toUtcDateKey()
const readMinute = () => Math.floor(currentTime() / MINUTE_MS) * MINUTE_MS
const readHour = () => Number(instituteMinute(currentDate()).slice(11, 13))

/** The current day at the institute. Changes at midnight. */
export const useToday = () => useSyncExternalStore(followMinutes, readToday)

/** The current day in UTC, the default date of attendance registers and payments. */
export const useUtcToday = () => useSyncExternalStore(followMinutes, readUtcToday)

export const useHour = () => useSyncExternalStore(followMinutes, readHour)

/** The current time, without its seconds. */
export const useMinute = () => useSyncExternalStore(followMinutes, readMinute)
