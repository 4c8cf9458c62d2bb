import type { AdmissionListItem } from '../../data/admissions.ts'
import { ConfirmWriteDialog } from '../../shell/ConfirmWriteDialog.tsx'
import { useDecision } from './useDecision.ts'

interface RejectionDialogProps {
  application: AdmissionListItem
  onClose: () => void
}

export function RejectionDialog({ application, onClose }: RejectionDialogProps) {
  const decide = useDecision()
  const { name, grade } = application
  return (
    <ConfirmWriteDialog
      danger
      title="Reject application?"
      subtitle={`${name} · ${grade}`}
      confirmLabel="Reject"
      send={() => decide(application, { status: 'rejected', decisionNote: 'Rejected from Admin' })}
      changes={['admissions']}
      done={`${name} rejected`}
      failed="Failed to transition application"
      onClose={onClose}
    >
      The family sees the decision in the Admissions portal. It cannot be taken back here.
    </ConfirmWriteDialog>
  )
}
