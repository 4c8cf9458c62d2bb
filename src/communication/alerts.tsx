import { Siren } from 'lucide-react'
import { useState } from 'react'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { WriteButton } from '../shell/writes/WriteButton.tsx'
import { useWriteGuard } from '../shell/writes/writeGuard.tsx'
import { AlertRulesPanel } from './alerts/AlertRulesPanel.tsx'
import { BroadcastDialog } from './alerts/BroadcastDialog.tsx'
import { SchoolAlertBroadcastsPanel } from './alerts/SchoolAlertBroadcastsPanel.tsx'
import { type SchoolAlertPreset, USUAL_PRESET } from './alerts/schoolAlertWords.ts'
import './alerts/alerts.css'

export const component = institutePage({}, function AlertsPage({ instituteId }) {
  const { guardWriteAction } = useWriteGuard()
  const [preset, setPreset] = useState<SchoolAlertPreset | null>(null)
  return (
    <AppShell
      eyebrow="Communications"
      title={MODULE_LABELS.alerts}
      subtitle="Broadcast holidays & emergencies · configure alert rules"
      actions={
        instituteId && (
          <WriteButton variant="danger" onClick={() => setPreset(USUAL_PRESET)}>
            <Siren aria-hidden="true" /> New broadcast
          </WriteButton>
        )
      }
    >
      <SchoolAlertBroadcastsPanel
        instituteId={instituteId}
        onOpen={(chosen) => guardWriteAction(() => setPreset(chosen))}
      />
      <AlertRulesPanel instituteId={instituteId} />
      {instituteId && preset && (
        <BroadcastDialog instituteId={instituteId} preset={preset} onClose={() => setPreset(null)} />
      )}
    </AppShell>
  )
})
