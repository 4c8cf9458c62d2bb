import { useLayoutEffect, useRef } from 'react'
import { formatNumber } from '../../core/format/numbers.ts'
import { useMediaQuery } from '../../shell/kit/useMediaQuery.ts'

const DURATION_MS = 420

/** Last shown values, so that returning to the page does not count up from 0 again. */
const lastShown = new Map<string, number>()

interface CountUpNumberProps {
  /** Identifies the number between visits. */
  name: string
  value: number
}

/** Animates from the previous number to the new one. */
export function CountUpNumber({ name, value }: CountUpNumberProps) {
  const place = useRef<HTMLSpanElement>(null)
  const isStill = useMediaQuery('(prefers-reduced-motion: reduce)')

  useLayoutEffect(() => {
    const from = lastShown.get(name) ?? 0
    const start = performance.now()
    let frame = 0
    const draw = (now: number) => {
      const time = isStill ? 1 : Math.min(1, Math.max(0, now - start) / DURATION_MS)
      const shown = Math.round(value - (value - from) * (1 - time) ** 3)
      lastShown.set(name, shown)
      // Writes to the DOM directly, because a React render per frame would slow down the loading page.
      if (place.current) place.current.textContent = formatNumber(shown)
      if (time < 1) frame = requestAnimationFrame(draw)
    }
    if (from !== value) draw(start)
    return () => cancelAnimationFrame(frame)
  }, [name, value, isStill])

  return <span ref={place}>{formatNumber(value)}</span>
}
