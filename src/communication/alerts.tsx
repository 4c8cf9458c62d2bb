import { MODULE_LABELS } from '../core/pageLabels.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { ModuleHero } from '../shell/frame/ModuleHero.tsx'
import { AlertRulesPanel } from './alerts/AlertRulesPanel.tsx'
import { SchoolAlertBroadcastsPanel } from './alerts/SchoolAlertBroadcastsPanel.tsx'
import './alerts/alerts.css'

const SUBTITLE = 'Broadcast holidays & emergencies · configure alert rules'

export const component = institutePage({}, function AlertsPage({ instituteId }) {
  return (
    <AppShell title={MODULE_LABELS.alerts}>
      <ModuleHero eyebrow="Communications" title={MODULE_LABELS.alerts} subtitle={SUBTITLE} />
      <SchoolAlertBroadcastsPanel instituteId={instituteId} />
      <AlertRulesPanel instituteId={instituteId} />
    </AppShell>
  )
})
