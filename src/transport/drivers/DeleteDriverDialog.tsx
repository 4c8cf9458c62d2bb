import { removeDriverAccount } from '../../data/device/driverAccounts.ts'
import { ConfirmWriteDialog } from '../../shell/writes/ConfirmWriteDialog.tsx'
import { deleteTransportDriver } from '../transportWrites.ts'
import type { DriverDialogProps } from './DriverDialog.tsx'

export function DeleteDriverDialog({ driver, onClose }: DriverDialogProps) {
  if (!driver) return null
  return (
    <ConfirmWriteDialog
      danger
      title="Delete driver"
      subtitle={driver.name}
      confirmLabel="Delete"
      send={async () => {
        await deleteTransportDriver(driver.id)
        removeDriverAccount(driver.id)
      }}
      changes={['transport']}
      done="Driver deleted"
      failed="Failed to delete driver"
      onClose={onClose}
    >
      Remove this driver from transport? Their Transport app account will also be removed.
    </ConfirmWriteDialog>
  )
}
