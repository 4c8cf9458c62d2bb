import { useRouter } from '@tanstack/react-router'
import type { MouseEvent } from 'react'
import { getSetupGateState, setupGateRedirect } from '../../onboarding/setup/setupGate.ts'
import { runWithDirection } from '../../shell/transitions/direction.ts'
import { type ModuleRow, navigationDirection } from '../../shell/transitions/moduleRow.ts'

interface ModuleNavigationOptions {
  row: ModuleRow
  slides: boolean
  onLeave: () => void
}

/** Navigation between modules. While the set-up is unfinished, most of them redirect to the set-up page. */
export function useModuleNavigation({ row, slides, onLeave }: ModuleNavigationOptions) {
  const router = useRouter()

  function openModule(target: string) {
    onLeave()
    const destination = setupGateRedirect(target, getSetupGateState())
    const direction = slides ? navigationDirection(router.state.location.pathname, destination, row) : 'none'
    runWithDirection(() => void router.navigate({ to: destination }), direction)
  }

  /** For clicks on links: the link works normally unless the set-up redirects the user. */
  function followLink(target: string, event: MouseEvent) {
    const opensElsewhere = event.metaKey || event.ctrlKey || event.shiftKey || event.altKey
    if (opensElsewhere) return
    onLeave()
    if (setupGateRedirect(target, getSetupGateState()) === target) return
    event.preventDefault()
    openModule(target)
  }

  return { openModule, followLink }
}

export type FollowLink = ReturnType<typeof useModuleNavigation>['followLink']
