import { useBlocker } from '@tanstack/react-router'
import { useEffect, useState } from 'react'
import { setNavDirection } from '../transitions/direction.ts'
import { LeaveQuestion } from './LeaveQuestion.tsx'
import { useUnsaved } from './unsaved.ts'

interface LeaveWarningProps {
  /** What was typed is on its way. */
  isSending?: boolean
  onLeave?: () => void
}

/** Stands in a form while something is typed there: whoever is about to lose that by leaving the page is asked first. */
export function LeaveWarning({ isSending = false, onLeave }: LeaveWarningProps) {
  useUnsaved()
  const leaving = useBlocker({ shouldBlockFn: () => true, withResolver: true })
  const { proceed } = leaving
  // Saved while the question stood: nothing is left to lose, and the address has already changed.
  useEffect(() => proceed, [proceed])
  if (leaving.status !== 'blocked') return null
  const question = {
    onLeave: () => {
      leaving.proceed()
      onLeave?.()
    },
    onStay: () => {
      // The slide to the next module, which a swipe has announced, does not come.
      setNavDirection('none')
      leaving.reset()
    },
  }
  return isSending ? <WaitingToLeave {...question} /> : <LeaveQuestion {...question} />
}

const USUAL_SAVE_MS = 1000

/** Most saves are through before anybody could read a question. */
function WaitingToLeave(question: { onLeave: () => void; onStay: () => void }) {
  const [isLong, setIsLong] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setIsLong(true), USUAL_SAVE_MS)
    return () => clearTimeout(timer)
  }, [])
  return isLong && <LeaveQuestion isSending {...question} />
}
