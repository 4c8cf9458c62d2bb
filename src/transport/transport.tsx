import { MODULE_LABELS } from '../core/pageLabels.ts'
import { HubPage } from '../shell/frame/HubPage.tsx'
import { TRANSPORT_VIEW_TABS } from './transportViews.tsx'

function TransportPage() {
  return <HubPage name={MODULE_LABELS.transport} eyebrow="Services" views={TRANSPORT_VIEW_TABS} />
}

export { TransportPage as component }
