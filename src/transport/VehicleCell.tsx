import { CellLines } from '../shell/kit/lists/CellLines.tsx'
import type { VehicleName } from './snapshot.ts'

export const VehicleCell = ({ vehicle: { vehicleNumber, registrationNumber } }: { vehicle: VehicleName }) => (
  <CellLines more={[registrationNumber]}>{vehicleNumber}</CellLines>
)
