import { useLayoutEffect, useRef } from 'react'
import { formatNumber } from '../../core/format/numbers.ts'
import { useMediaQuery } from '../../shell/kit/useMediaQuery.ts'

const DURATION_MS = 420

/** What each number showed last: opened again, the page does not count anew. */
const lastShown = new Map<string, number>()

interface CountUpNumberProps {
  /** Of what this is the number. */
  name: string
  value: number
}

/** A number that runs from the one before to the new one. */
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
      // Past React: a page that is still loading has better things to do than to render each frame.
      if (place.current) place.current.textContent = formatNumber(shown)
      if (time < 1) frame = requestAnimationFrame(draw)
    }
    if (from !== value) draw(start)
    return () => cancelAnimationFrame(frame)
  }, [name, value, isStill])

  return <span ref={place}>{formatNumber(value)}</span>
}
