/*
 * Turns each state in which the switcher cannot be used into a short status text, with further
 * detail in the tooltip.
 */
import type { InstituteContextStatus } from '../../core/institute/loadContext.ts'

interface InstituteStatusProps {
  status: Exclude<InstituteContextStatus, 'ready' | 'needs_selection'>
  errorMessage: string | null
}

/**
 * Needs an entry for each status that the props allow, because the lookup below has no fallback.
 */
const WORDS = {
  loading: { text: 'Loading institute…', hint: undefined },
  empty: { text: 'No institute access', hint: 'No active institute membership' },
  forbidden: { text: 'Institute access denied', hint: 'Forbidden' },
  error: { text: 'Institute unavailable', hint: 'Error' },
}

/** Shown in place of the switcher while there is no institute to show. */
export function InstituteStatus({ status, errorMessage }: InstituteStatusProps) {
  const { text, hint } = WORDS[status]
  // Only failures show the message. If it is null or empty, the hint stands in; while loading
  // there is neither, so no tooltip.
  const reason = status === 'forbidden' || status === 'error' ? errorMessage : null
  return (
    <p className="tv-switcher__status" role="status" title={reason || hint}>
      {text}
    </p>
  )
}
