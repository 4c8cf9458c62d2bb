import { useBlocker } from '@tanstack/react-router'
import { useBackButton } from '../../shell/useBackButton.ts'

interface StepBack {
  isFirstStep: boolean
  busy: boolean
  back: () => void
  /** The browser then asks before it reloads or closes the page. */
  hasMuchToLose?: boolean
}

/** The browser's back button takes one step back, where leaving the page would lose everything typed so far. */
export function useStepBack({ isFirstStep, busy, back, hasMuchToLose = false }: StepBack) {
  // An open list comes first.
  useBackButton()
  useBlocker({
    disabled: isFirstStep,
    enableBeforeUnload: hasMuchToLose,
    shouldBlockFn: ({ action }) => {
      if (action !== 'BACK') return false
      if (!busy) back()
      return true
    },
  })
}
