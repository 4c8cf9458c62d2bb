import { useState } from 'react'
import { sendEach } from '../../core/api/sendEach.ts'
import { counted } from '../../core/format/counted.ts'
import type { MarksEntryItem } from '../../data/assessment/marks.ts'
import { ConfirmDialog } from '../../shell/kit/panels/ConfirmDialog.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { classAndSection } from './marksColumns.tsx'
import { publishMarksEntry } from './marksWrites.ts'

interface ApproveAllDialogProps {
  ready: readonly MarksEntryItem[]
  onClose: () => void
}

export function ApproveAllDialog({ ready, onClose }: ApproveAllDialogProps) {
  // Approve only the sheets listed when the dialog opened, even if more arrive while it is open.
  const [sheets] = useState(ready)
  const { busy, write } = useWrite('marks')

  async function approve() {
    await write(() => sendEach('mark sheets', sheets, (sheet) => publishMarksEntry(sheet)), {
      done: `Approved ${counted(sheets.length, 'mark sheet')}`,
      failed: 'Failed to approve mark sheets',
      refreshAfterFailure: true,
    })
    // Close after a failure too: the list shows which sheets are left.
    onClose()
  }

  return (
    <ConfirmDialog
      title={`Approve ${counted(sheets.length, 'mark sheet')}?`}
      subtitle="Students and parents will see the marks immediately. This cannot be undone."
      confirmLabel="Approve all"
      busy={busy}
      onConfirm={() => void approve()}
      onClose={onClose}
    >
      <ul className="tv-marks-approval">
        {sheets.map((sheet) => (
          <li key={sheet.id}>
            <strong>{sheet.subject}</strong> {classAndSection(sheet)} · {sheet.examName} · {sheet.teacherName}
          </li>
        ))}
      </ul>
    </ConfirmDialog>
  )
}
