import { useLayoutEffect } from 'react'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { forgetDriverAppRecords } from '../data/device/driverAccounts.ts'
import { useTransportRealtime } from '../data/transport/useTransportRealtime.ts'
import { HubPage } from '../shell/frame/HubPage.tsx'
import { OpenEmergencies } from './emergencies/OpenEmergencies.tsx'
import { TRANSPORT_VIEW_TABS } from './transportViews.tsx'
import './transport.css'

function TransportPage() {
  useLayoutEffect(forgetDriverAppRecords, [])
  // One connection for the whole page, whichever view is open.
  useTransportRealtime(useInstituteContext().activeInstituteId)
  return (
    <HubPage
      name={MODULE_LABELS.transport}
      eyebrow={
        <>
          Services <OpenEmergencies />
        </>
      }
      views={TRANSPORT_VIEW_TABS}
    />
  )
}

export { TransportPage as component }
