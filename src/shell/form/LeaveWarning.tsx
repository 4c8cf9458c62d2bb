import { useBlocker } from '@tanstack/react-router'
import { useEffect, useLayoutEffect, useRef, useState } from 'react'
import { setNavDirection } from '../transitions/direction.ts'
import { LeaveQuestion } from './LeaveQuestion.tsx'
import { useUnsaved } from './unsaved.ts'

interface LeaveWarningProps {
  /** The changes are being sent. */
  isSending?: boolean
  /** The changes are also kept as a draft, which outlasts the session. */
  isKept?: boolean
  onLeave?: () => void
}

/** Rendered in a form while it has unsaved changes. Asks before the user loses them by leaving the page. */
export function LeaveWarning({ isSending = false, isKept = false, onLeave }: LeaveWarningProps) {
  useUnsaved({ isSafe: isSending || isKept })
  // After a sign-out in another tab, the page is redirected before the router has removed the blocker of the form that
  // was open. The blocker must not wait for an answer then, because its question is no longer on screen.
  const isOnScreen = useRef(false)
  useLayoutEffect(() => {
    isOnScreen.current = true
    return () => {
      isOnScreen.current = false
    }
  }, [])
  const leaving = useBlocker({ shouldBlockFn: () => isOnScreen.current, withResolver: true })
  const { proceed } = leaving
  // If the form is saved while the question is open, nothing can be lost any more, so go on to the next page.
  useEffect(() => proceed, [proceed])
  if (leaving.status !== 'blocked') return null
  const question = {
    onLeave: () => {
      leaving.proceed()
      onLeave?.()
    },
    onStay: () => {
      // A swipe to another module has already set the direction of the slide. Reset it, because the page stays.
      setNavDirection('none')
      leaving.reset()
    },
  }
  return isSending ? <WaitingToLeave {...question} /> : <LeaveQuestion {...question} />
}

const USUAL_SAVE_MS = 1000

/** Waits before it asks, because most saves finish before the question could be read. */
function WaitingToLeave(question: { onLeave: () => void; onStay: () => void }) {
  const [isLong, setIsLong] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setIsLong(true), USUAL_SAVE_MS)
    return () => clearTimeout(timer)
  }, [])
  return isLong && <LeaveQuestion isSending {...question} />
}
