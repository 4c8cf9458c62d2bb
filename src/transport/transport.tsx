import { useLayoutEffect } from 'react'
import { MODULE_LABELS } from '../core/pageLabels.ts'
import { forgetDriverAppRecords } from '../data/device/driverAccounts.ts'
import { HubPage } from '../shell/frame/HubPage.tsx'
import { TRANSPORT_VIEW_TABS } from './transportViews.tsx'

function TransportPage() {
  useLayoutEffect(forgetDriverAppRecords, [])
  return <HubPage name={MODULE_LABELS.transport} eyebrow="Services" views={TRANSPORT_VIEW_TABS} />
}

export { TransportPage as component }
