import { MODULE_LABELS } from '../core/pageLabels.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { AlertRulesPanel } from './alerts/AlertRulesPanel.tsx'
import { SchoolAlertBroadcastsPanel } from './alerts/SchoolAlertBroadcastsPanel.tsx'
import './alerts/alerts.css'

export const component = institutePage({}, function AlertsPage({ instituteId }) {
  return (
    <AppShell
      eyebrow="Communications"
      title={MODULE_LABELS.alerts}
      subtitle="Broadcast holidays & emergencies · configure alert rules"
    >
      <SchoolAlertBroadcastsPanel instituteId={instituteId} />
      <AlertRulesPanel instituteId={instituteId} />
    </AppShell>
  )
})
