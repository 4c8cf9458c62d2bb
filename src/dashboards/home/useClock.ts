import { useSyncExternalStore } from 'react'
import { toLocalDateKey } from '../../core/format/dates.ts'

/** Offices leave this page open overnight. */
function followMinutes(onChange: () => void) {
  const timer = setInterval(onChange, 60_000)
  return () => clearInterval(timer)
}

const readToday = () => toLocalDateKey()
const readHour = () => new Date().getHours()

/** The device's day. What is counted for it starts anew after midnight. */
export const useToday = () => useSyncExternalStore(followMinutes, readToday)

export const useHour = () => useSyncExternalStore(followMinutes, readHour)
