import { useBlocker } from '@tanstack/react-router'
import { useEffect } from 'react'
import { setNavDirection } from '../transitions/direction.ts'
import { LeaveQuestion } from './LeaveQuestion.tsx'
import { useUnsaved } from './unsaved.ts'

/** Stands in a form while something is typed there: whoever is about to lose that by leaving the page is asked first. */
export function LeaveWarning({ onLeave }: { onLeave?: () => void }) {
  useUnsaved()
  const leaving = useBlocker({ shouldBlockFn: () => true, withResolver: true })
  const { proceed } = leaving
  // Saved while the question stood: nothing is left to lose, and the address has already changed.
  useEffect(() => proceed, [proceed])
  if (leaving.status !== 'blocked') return null
  return (
    <LeaveQuestion
      onLeave={() => {
        leaving.proceed()
        onLeave?.()
      }}
      onStay={() => {
        // The slide to the next module, which a swipe has announced, does not come.
        setNavDirection('none')
        leaving.reset()
      }}
    />
  )
}
