import { ConfirmWriteDialog } from '../../shell/writes/ConfirmWriteDialog.tsx'
import { deleteTransportStop } from '../transportWrites.ts'
import type { StopDialogProps } from './StopDialog.tsx'

export const DeleteStopDialog = ({ stop, onClose }: StopDialogProps) => (
  <ConfirmWriteDialog
    danger
    title="Delete stop"
    subtitle={stop.name}
    confirmLabel="Delete"
    send={() => deleteTransportStop(stop.id)}
    changes={['transport']}
    done="Stop deleted"
    failed="Failed to delete stop"
    onClose={onClose}
  >
    Removing this stop also clears it from routes and students.
  </ConfirmWriteDialog>
)
