/*
 * Reads the local transport data with one hook call and gives the same snapshot to five cards, so
 * that they agree with one another. The cards send their changes to the store themselves, which is
 * why no callbacks are passed down.
 */
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { BusesCard } from './BusesCard.tsx'
import { DriverNoticesCard } from './DriverNoticesCard.tsx'
import { DriversCard } from './DriversCard.tsx'
import { RoutesCard } from './RoutesCard.tsx'
import { StopsCard } from './StopsCard.tsx'
import { useLocalTransport } from './transportStore.ts'

/** Buses, drivers and routes stored on this device. Changes are passed on to its driver app. */
function LocalTransportView() {
  const transport = useLocalTransport()
  return (
    <PageStack>
      <BusesCard transport={transport} />
      <RoutesCard transport={transport} />
      <div className="tv-demo-halves">
        <DriversCard transport={transport} />
        <StopsCard transport={transport} />
      </div>
      <DriverNoticesCard transport={transport} />
    </PageStack>
  )
}

export { LocalTransportView as component }
