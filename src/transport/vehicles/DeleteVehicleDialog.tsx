import { ConfirmWriteDialog } from '../../shell/writes/ConfirmWriteDialog.tsx'
import { deleteTransportVehicle } from '../transportWrites.ts'
import type { VehicleDialogProps } from './VehicleDialog.tsx'

export function DeleteVehicleDialog({ vehicle, onClose }: VehicleDialogProps) {
  if (!vehicle) return null
  return (
    <ConfirmWriteDialog
      danger
      title="Delete vehicle"
      subtitle={vehicle.vehicleNumber}
      confirmLabel="Delete"
      send={() => deleteTransportVehicle(vehicle.id)}
      changes={['transport']}
      done="Vehicle deleted"
      failed="Failed to delete vehicle"
      onClose={onClose}
    >
      Remove this vehicle? Routes using it will be unassigned.
    </ConfirmWriteDialog>
  )
}
