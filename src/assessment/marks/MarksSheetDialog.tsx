import { useState } from 'react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { recordViewOfQuery } from '../../core/listState.ts'
import { isMarksEntryEditable, type MarksEntryDto, type MarksEntryItem, useMarksSheetQuery } from '../../data/marks.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { ListPanel } from '../../shell/kit/ListPanel.tsx'
import { Modal } from '../../shell/kit/Modal.tsx'
import { useWrite } from '../../shell/useWrite.ts'
import { useWriteGuard } from '../../shell/writeGuard.tsx'
import { EditScoresDialog } from './EditScoresDialog.tsx'
import { MarksSheetNotice } from './MarksSheetNotice.tsx'
import { sheetOwner } from './marksColumns.tsx'
import { publishMarksEntry, rejectMarksEntry, returnMarksEntry, submitMarksEntry } from './marksWrites.ts'
import { ScoresTable } from './ScoresTable.tsx'

interface MarksSheetDialogProps {
  /** As the list has it. */
  row: MarksEntryItem
  onSubmitted: () => void
  onClose: () => void
}

export function MarksSheetDialog({ row, onSubmitted, onClose }: MarksSheetDialogProps) {
  const institute = useInstituteContext()
  const query = useMarksSheetQuery(institute.activeInstituteId, row.id)
  const record = recordViewOfQuery(institute, query)
  const sheet = 'sheet' in record ? record.sheet : null
  const { busy, write } = useWrite('marks')
  const { guardWriteAction } = useWriteGuard()
  const [isEditing, setIsEditing] = useState(false)
  if (sheet && isEditing) return <EditScoresDialog sheet={sheet} onClose={onClose} />

  /** A refusal shows the sheet again as it is by now: a colleague may have decided on it. */
  const decide = (send: () => Promise<MarksEntryDto>, done: string, failed: string, onDone?: () => void) =>
    void write(send, {
      done,
      failed,
      hasSteps: true,
      close: (answer) => {
        onClose()
        if (answer) onDone?.()
      },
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
              <Button type="button" disabled={busy} onClick={() => guardWriteAction(() => setIsEditing(true))}>
                Edit scores
              </Button>
              <Button
                type="button"
                variant="primary"
                disabled={busy}
                onClick={() =>
                  decide(
                    () => submitMarksEntry(sheet.id),
                    'Marks submitted for review',
                    'Failed to submit marks',
                    onSubmitted,
                  )
                }
              >
                Submit
              </Button>
            </>
          )}
          {sheet?.status === 'submitted' && (
            <>
              <Button
                type="button"
                disabled={busy}
                onClick={() =>
                  decide(
                    () => returnMarksEntry(sheet.id),
                    'Marks returned to teacher for correction',
                    'Failed to return marks',
                  )
                }
              >
                Return to Teacher
              </Button>
              <Button
                type="button"
                variant="danger"
                disabled={busy}
                onClick={() =>
                  decide(
                    () => rejectMarksEntry(sheet.id),
                    'Marks rejected — teacher must resubmit',
                    'Failed to reject marks',
                  )
                }
              >
                Reject
              </Button>
              <Button
                type="button"
                variant="primary"
                disabled={busy}
                onClick={() =>
                  decide(
                    () => publishMarksEntry(sheet),
                    'Marks approved and published to students & parents',
                    'Failed to publish marks',
                  )
                }
              >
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
          list={{ status: record.status, errorMessage: record.errorMessage, items: [] }}
          things="scores"
          texts={{ loading: 'Loading scores…', error: 'Failed to load mark entry detail' }}
          onRetry={() => void query.refetch()}
        >
          {() => null}
        </ListPanel>
      )}
    </Modal>
  )
}
