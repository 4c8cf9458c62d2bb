import { useState } from 'react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { isMarksEntryEditable, type MarksEntryItem, useMarksSheetQuery } from '../../data/assessment/marks.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { Modal } from '../../shell/kit/panels/Modal.tsx'
import { useRecord } from '../../shell/kit/useRecord.ts'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { EditScoresDialog } from './EditScoresDialog.tsx'
import { MarksSheetNotice } from './MarksSheetNotice.tsx'
import { sheetOwner } from './marksColumns.tsx'
import { ScoresTable } from './ScoresTable.tsx'
import { type SheetDecision, useSheetDecisions } from './useSheetDecisions.ts'

interface MarksSheetDialogProps {
  /** The sheet as it appears in the list. The dialog loads its scores. */
  row: MarksEntryItem
  onSubmitted: () => void
  onClose: () => void
}

export function MarksSheetDialog({ row, onSubmitted, onClose }: MarksSheetDialogProps) {
  const { activeInstituteId } = useInstituteContext()
  const record = useRecord(useMarksSheetQuery(activeInstituteId, row.id))
  // Undefined until the scores have loaded. Until then no decision is possible.
  const { sheet } = record
  const [isEditing, setIsEditing] = useState(false)
  const { deciding, decide } = useSheetDecisions((status) => {
    onClose()
    if (status === 'submitted') onSubmitted()
  })
  if (sheet && isEditing) return <EditScoresDialog sheet={sheet} onClose={onClose} />

  const decision = (sheet: MarksEntryItem, status: SheetDecision) => ({
    type: 'button' as const,
    loading: deciding === status,
    disabled: deciding !== null && deciding !== status,
    onClick: () => decide(sheet, status),
  })

  return (
    <Modal
      open
      size="lg"
      title={row.subject}
      subtitle={sheetOwner(row)}
      onClose={onClose}
      footer={
        <>
          <Button type="button" onClick={onClose}>
            Close
          </Button>
          {sheet && isMarksEntryEditable(sheet.status) && (
            <>
              <WriteButton disabled={deciding !== null} onClick={() => setIsEditing(true)}>
                Edit scores
              </WriteButton>
              <Button {...decision(sheet, 'submitted')} variant="primary">
                Submit
              </Button>
            </>
          )}
          {sheet?.status === 'submitted' && (
            <>
              <Button {...decision(sheet, 'returned')}>Return to Teacher</Button>
              <Button {...decision(sheet, 'rejected')} variant="danger">
                Reject
              </Button>
              <Button {...decision(sheet, 'published')} variant="primary">
                Approve
              </Button>
            </>
          )}
        </>
      }
    >
      {sheet ? (
        <>
          <MarksSheetNotice sheet={sheet} />
          <ScoresTable sheet={sheet} />
        </>
      ) : (
        <ListPanel
          list={{ ...record, items: [] }}
          things="scores"
          texts={{ loading: 'Loading scores…', error: 'Failed to load mark entry detail' }}
        />
      )}
    </Modal>
  )
}
