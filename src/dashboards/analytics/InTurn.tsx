import { type ReactNode, useEffect, useState } from 'react'

/** Draws one after another, so that a slow computer answers to clicks in between. */
export function InTurn({ children }: { children: ReactNode[] }) {
  const [count, setCount] = useState(2)
  const isDone = count >= children.length

  useEffect(() => {
    if (isDone) return
    const timer = setTimeout(() => setCount(count + 1))
    return () => clearTimeout(timer)
  }, [count, isDone])

  return children.slice(0, count)
}
