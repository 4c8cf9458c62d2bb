import type { TransportVehicleItem } from '../data/transport/transportVehicles.ts'
import { CellLines } from '../shell/kit/lists/CellLines.tsx'

/** A bus in the list of something else. */
export const VehicleCell = ({ vehicle }: { vehicle: TransportVehicleItem | undefined }) =>
  vehicle ? <CellLines more={[vehicle.registrationNumber]}>{vehicle.vehicleNumber}</CellLines> : '—'
