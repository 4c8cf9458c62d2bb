import { useEffect, useState } from 'react'
import { useWindowEvents } from '../shell/useWindowEvents.ts'

const TICK_MS = 15_000

/**
 * The time, to judge the age of positions by. A bus that falls silent sends nothing that would draw the screen again, and
 * neither does a line that is lost.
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
