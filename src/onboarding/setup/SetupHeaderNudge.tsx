/*
 * Renders the header link to the setup page. Its short label, its tooltip and its completed style
 * all come from one checklist state, so they cannot contradict each other after an update.
 */
import { Link } from '@tanstack/react-router'
import { ListChecks } from 'lucide-react'
import { nextSetupStep, type SetupChecklistState, useSetupChecklist } from '../../data/dashboards/setupChecklist.ts'
import './setup.css'

/**
 * The status goes first, because a state without counts has totals of 0 and would read 0/0. With 3
 * of 7 core steps done, the label is 3/7.
 */
function shortStatus({ status, coreComplete, coreDone, coreTotal }: SetupChecklistState) {
  if (status === 'needs_institute') return 'Select institute'
  if (status === 'error') return 'Retry'
  if (status === 'loading') return '…'
  return coreComplete ? 'Done' : `${coreDone}/${coreTotal}`
}

function tooltip(state: SetupChecklistState) {
  if (state.coreComplete) return 'Institute setup complete — open checklist'
  const next = nextSetupStep(state)
  return next ? `Setup — next: ${next.title}` : 'Open institute setup checklist'
}

/** Header link to the checklist. */
export function SetupHeaderNudge() {
  const { state } = useSetupChecklist()
  return (
    <Link
      to="/setup"
      title={tooltip(state)}
      className={state.coreComplete ? 'tv-setup-nudge tv-setup-nudge--complete' : 'tv-setup-nudge'}
    >
      <ListChecks aria-hidden />
      Setup <span className="tv-setup-nudge__status">{shortStatus(state)}</span>
    </Link>
  )
}
