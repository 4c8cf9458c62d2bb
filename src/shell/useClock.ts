import { useSyncExternalStore } from 'react'
import { todayInTimeZone, toLocalDateKey, toUtcDateKey } from '../core/format/dates.ts'

/** Checks the time every minute, because offices leave pages open overnight. */
function followMinutes(onChange: () => void) {
  const timer = setInterval(onChange, 60_000)
  return () => clearInterval(timer)
}

const readToday = () => toLocalDateKey()
const readUtcToday = () => toUtcDateKey()
const readServiceDay = () => todayInTimeZone()
const readHour = () => new Date().getHours()

/** The current day on the device. Changes at midnight. */
export const useToday = () => useSyncExternalStore(followMinutes, readToday)

/** The current day in UTC, the default date of attendance registers and payments. */
export const useUtcToday = () => useSyncExternalStore(followMinutes, readUtcToday)

/** The current day in the service's time zone, by which buses run. */
export const useServiceDay = () => useSyncExternalStore(followMinutes, readServiceDay)

export const useHour = () => useSyncExternalStore(followMinutes, readHour)
