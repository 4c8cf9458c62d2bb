import { useRouter } from '@tanstack/react-router'
import { useEffect, useEffectEvent } from 'react'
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
  const { history } = useRouter()
  const stepBack = useEffectEvent(() => {
    if (!busy) back()
    return true
  })
  // An open list comes first.
  useBackButton()
  useEffect(() => {
    if (isFirstStep) return
    return history.block({
      enableBeforeUnload: hasMuchToLose,
      blockerFn: ({ action }) => action === 'BACK' && stepBack(),
    })
  }, [history, isFirstStep, hasMuchToLose])
}
