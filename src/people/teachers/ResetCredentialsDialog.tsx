import type { TeacherListItem } from '../../data/people/teachers.ts'
import { ConfirmWriteDialog } from '../../shell/writes/ConfirmWriteDialog.tsx'
import { type ResetCredentialsResult, resetTeacherCredentials } from '../teacherWrites.ts'

interface ResetCredentialsDialogProps {
  teacher: TeacherListItem
  onClose: () => void
}

function outcome({ delivery, email, recoveryLink }: ResetCredentialsResult, teacher: TeacherListItem): string {
  const address = email?.trim() || teacher.email
  if (delivery === 'email') return `Password reset link sent to ${address}`
  if (delivery === 'demo' && recoveryLink) return `Harbelle PIN cleared. Demo recovery link ready for ${address}`
  return `Harbelle PIN cleared for ${teacher.name}. They will set a new PIN on next login.`
}

export function ResetCredentialsDialog({ teacher, onClose }: ResetCredentialsDialogProps) {
  const { id, name, email, portalAccess } = teacher
  return (
    <ConfirmWriteDialog
      title="Reset credentials"
      subtitle={`Clear Harbelle PIN for ${name}`}
      confirmLabel="Reset credentials"
      send={() => resetTeacherCredentials(id)}
      done={(result) => outcome(result, teacher)}
      failed="Failed to reset credentials"
      onClose={onClose}
    >
      <p>
        This clears the Harbelle PIN for {name}. They will verify their phone and set a new PIN on next login.
        {email && ' If email delivery is configured, a password reset link is also sent.'}
      </p>
      <div className="tv-teacher-portal">
        <p>Portal: {portalAccess}</p>
        {email && <p>Email: {email}</p>}
      </div>
    </ConfirmWriteDialog>
  )
}
