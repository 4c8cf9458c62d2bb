import { ConfirmDialog } from '../../shell/kit/panels/ConfirmDialog.tsx'
import type { AttendanceSheet, RosterItem } from './sheets.ts'

interface SubmitQuestionProps {
  sheet: AttendanceSheet
  items: readonly RosterItem[]
  onConfirm: () => void
  onClose: () => void
}

/** Names the absent before their marks are final. */
export function SubmitQuestion({ sheet: { register, slot }, items, onConfirm, onClose }: SubmitQuestionProps) {
  const absent = items.filter(({ status }) => status === 'absent').map(({ name }) => name)
  return (
    <ConfirmDialog
      title={register ? 'Submit draft?' : 'Submit attendance?'}
      subtitle={
        register
          ? 'Submit this draft register. Marks cannot be edited after submit.'
          : `Create and submit the register for ${slot.slotLabel}.`
      }
      confirmLabel="Confirm"
      onConfirm={onConfirm}
      onClose={onClose}
    >
      <p>Tap Confirm to continue. Students marked absent will be recorded as absent.</p>
      {absent.length > 0 && <p className="tv-strong">{absent.join(', ')}</p>}
    </ConfirmDialog>
  )
}
