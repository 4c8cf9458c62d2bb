import { useEffect, useState } from 'react'

const TICK_MS = 15_000

/** The time, to judge the age of positions by. A bus that falls silent sends nothing that would draw the screen again. */
export function useNow(): number {
  const [now, setNow] = useState(Date.now)
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), TICK_MS)
    return () => clearInterval(timer)
  }, [])
  return now
}
