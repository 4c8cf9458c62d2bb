import { useEffect, useState } from 'react'

const TICK_MS = 15_000

/**
 * The time, to judge the age of positions by. A bus that falls silent sends nothing that would draw the screen again, and
 * neither does a line that is lost.
 */
export function useNow(): number {
  const [now, setNow] = useState(Date.now)
  useEffect(() => {
    const tick = () => setNow(Date.now())
    const timer = setInterval(tick, TICK_MS)
    window.addEventListener('offline', tick)
    window.addEventListener('online', tick)
    return () => {
      clearInterval(timer)
      window.removeEventListener('offline', tick)
      window.removeEventListener('online', tick)
    }
  }, [])
  return now
}
