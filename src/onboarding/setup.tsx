import { useEffect, useState } from 'react'
import { useSetupChecklist } from '../data/dashboards/setupChecklist.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { SetupChecklistPanel } from './setup/SetupChecklistPanel.tsx'

function SetupPage() {
  const { state, reload } = useSetupChecklist()
  const [isAsked, setAsked] = useState(false)
  // Reload on every visit, because users return here after each step.
  useEffect(() => void reload().then(() => setAsked(true)), [reload])
  // Show the page as loading until the steps are counted. Before that, the set-up may count as complete only because of
  // a marker stored on this device.
  const isCounting = !isAsked && state.status === 'ready' && state.steps.length === 0
  return (
    <AppShell
      eyebrow="Setup"
      title="Setup"
      subtitle="Finish institute setup so Admin, Harbelle, and Transport share live data"
    >
      <SetupChecklistPanel
        state={isCounting ? { ...state, status: 'loading' } : state}
        onRefresh={() => reload({ force: true })}
      />
    </AppShell>
  )
}

export { SetupPage as component }
