import { useSyncExternalStore } from 'react'
import { todayInTimeZone, toLocalDateKey, toUtcDateKey } from '../core/format/dates.ts'

/** Offices leave pages open overnight. */
function followMinutes(onChange: () => void) {
  const timer = setInterval(onChange, 60_000)
  return () => clearInterval(timer)
}

const readToday = () => toLocalDateKey()
const readUtcToday = () => toUtcDateKey()
const readServiceDay = () => todayInTimeZone()
const readHour = () => new Date().getHours()

/** The device's day. What is counted for it starts anew after midnight. */
export const useToday = () => useSyncExternalStore(followMinutes, readToday)

/** The day with which registers open. */
export const useUtcToday = () => useSyncExternalStore(followMinutes, readUtcToday)

/** The day whose buses are on the road. */
export const useServiceDay = () => useSyncExternalStore(followMinutes, readServiceDay)

export const useHour = () => useSyncExternalStore(followMinutes, readHour)
