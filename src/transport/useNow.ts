import { useEffect, useState } from 'react'
import { currentTime } from '../core/timing/clock.ts'
import { useWindowEvents } from '../shell/useWindowEvents.ts'

const TICK_MS = 15_000

/**
 * The current time, updated regularly, to show the age of positions. Without it, nothing would re-render when a bus or
 * the connection stops sending.
 */
export function useNow(): number {
  const [now, setNow] = useState(currentTime)
  useWindowEvents(['offline', 'online'], () => setNow(currentTime()))
  useEffect(() => {
    const timer = setInterval(() => setNow(currentTime()), TICK_MS)
    return () => clearInterval(timer)
  }, [])
  return now
}
