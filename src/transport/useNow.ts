import { useEffect, useState } from 'react'
import { useWindowEvents } from '../shell/useWindowEvents.ts'

const TICK_MS = 15_000

/**
 * The current time, updated regularly, to show the age of positions. Without it, nothing would re-render when a bus or
 * the connection stops sending.
 */
export function useNow(): number {
  const [now, setNow] = useState(Date.now)
  useWindowEvents(['offline', 'online'], () => setNow(Date.now()))
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), TICK_MS)
    return () => clearInterval(timer)
  }, [])
  return now
}
