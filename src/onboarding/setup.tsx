import { useEffect, useState } from 'react'
import { useSetupChecklist } from '../data/setupChecklist.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { ModuleHero } from '../shell/frame/ModuleHero.tsx'
import { SetupChecklistPanel } from './setup/SetupChecklistPanel.tsx'

const SUBTITLE = 'Finish institute setup so Admin, Harbelle, and Transport share live data'

function SetupPage() {
  const { state, reload } = useSetupChecklist()
  const [isAsked, setAsked] = useState(false)
  // People come back here from each step.
  useEffect(() => void reload().then(() => setAsked(true)), [reload])
  // A complete institute is known before its steps are.
  const isCounting = !isAsked && state.status === 'ready' && state.steps.length === 0
  return (
    <AppShell title="Setup">
      <ModuleHero eyebrow="Setup" title="Setup" subtitle={SUBTITLE} />
      <SetupChecklistPanel
        state={isCounting ? { ...state, status: 'loading' } : state}
        onRefresh={() => reload({ force: true })}
      />
    </AppShell>
  )
}

export { SetupPage as component }
