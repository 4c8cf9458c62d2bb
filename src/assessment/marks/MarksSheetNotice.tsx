import type { MarksEntryItem } from '../../data/assessment/marks.ts'

const NOTICES: Record<MarksEntryItem['status'], { tone: 'warning' | 'info' | 'success'; text: string }> = {
  pending: { tone: 'warning', text: 'Draft / pending entry. Edit scores and submit for review.' },
  returned: { tone: 'warning', text: 'Returned for correction. Edit scores and submit again.' },
  rejected: { tone: 'warning', text: 'Rejected. Edit scores and submit again.' },
  submitted: {
    tone: 'info',
    text: 'Teacher submitted these marks. Approve to publish, Reject, or Return to Teacher.',
  },
  published: { tone: 'success', text: 'Approved and published. Students and parents can view these marks.' },
}

/** Tells the user what to do next with a sheet in this state. */
export function MarksSheetNotice({ sheet: { status, adminNote } }: { sheet: MarksEntryItem }) {
  const { tone, text } = NOTICES[status]
  return (
    <p className={`tv-marks-notice tv-marks-notice--${tone}`}>
      {text}
      {tone === 'warning' && adminNote && <strong> Note: {adminNote}</strong>}
    </p>
  )
}
