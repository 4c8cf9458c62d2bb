import { type DateKey, formatDayLabel } from '../../core/format/dates.ts'
import { ConfirmDialog } from '../../shell/kit/panels/ConfirmDialog.tsx'
import type { AttendanceSheet, RosterItem } from './sheets.ts'

interface SubmitQuestionProps {
  /** "Class 10 · Sec A" */
  scope: string
  date: DateKey
  sheet: AttendanceSheet
  items: readonly RosterItem[]
  onConfirm: () => void
  onClose: () => void
}

/** Lists the absent students before their marks become final. */
export function SubmitQuestion({
  scope,
  date,
  sheet: { register, slot },
  items,
  onConfirm,
  onClose,
}: SubmitQuestionProps) {
  const absent = items.filter(({ status }) => status === 'absent').map(({ name }) => name)
  return (
    <ConfirmDialog
      title={register ? 'Submit draft?' : 'Submit attendance?'}
      subtitle={`${
        register ? 'Submit this draft register.' : `Create and submit the register for ${slot.slotLabel}.`
      } Marks cannot be edited after submit.`}
      confirmLabel="Confirm"
      onConfirm={onConfirm}
      onClose={onClose}
    >
      <div className="tv-stack">
        <p className="tv-strong">
          {scope} · {formatDayLabel(date)}
        </p>
        <p>
          Tap Confirm to continue. Students marked absent will be recorded as absent.
          {!register && ' Approved leave is recorded as leave.'}
        </p>
        {absent.length > 0 && <p className="tv-strong">Marked absent: {absent.join(', ')}</p>}
      </div>
    </ConfirmDialog>
  )
}
