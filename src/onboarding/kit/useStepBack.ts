import { useRouter } from '@tanstack/react-router'
import { useEffect, useEffectEvent } from 'react'
import { useBackButton } from '../../shell/phone/useBackButton.ts'

interface StepBack {
  isFirstStep: boolean
  busy: boolean
  back: () => void
  /** Makes the browser ask before it reloads or closes the page. */
  hasMuchToLose?: boolean
}

/** The browser's back button returns to the previous step instead of leaving the page and losing the input. */
export function useStepBack({ isFirstStep, busy, back, hasMuchToLose = false }: StepBack) {
  const { history } = useRouter()
  const stepBack = useEffectEvent(() => {
    if (!busy) back()
    return true
  })
  // Registered first, so that the back button closes an open list before it changes the step.
  useBackButton()
  useEffect(() => {
    if (isFirstStep) return
    return history.block({
      enableBeforeUnload: hasMuchToLose,
      blockerFn: ({ action }) => action === 'BACK' && stepBack(),
    })
  }, [history, isFirstStep, hasMuchToLose])
}
