import { type ReactElement, useEffect, useState } from 'react'
import { SkeletonBlock } from '../../shell/kit/SkeletonBlock.tsx'

/**
 * Draws one chart after another, so that the figures above stand there first, and a slow computer answers to clicks in
 * between. Each place is kept from the start.
 */
export function InTurn({ children }: { children: ReactElement<{ className?: string }>[] }) {
  const [count, setCount] = useState(0)
  const isDone = count >= children.length

  useEffect(() => {
    if (isDone) return
    let timer: ReturnType<typeof setTimeout>
    // After the next paint: a timer alone may come before it.
    const frame = requestAnimationFrame(() => {
      timer = setTimeout(() => setCount(count + 1))
    })
    return () => {
      cancelAnimationFrame(frame)
      clearTimeout(timer)
    }
  }, [count, isDone])

  return children.map((chart, index) =>
    index < count ? (
      chart
    ) : (
      // The charts always stand in one order.
      <SkeletonBlock key={index} className={`tv-analytics-charts__skeleton ${chart.props.className ?? ''}`} />
    ),
  )
}
