import { Trash2 } from 'lucide-react'
import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { countExamSheets } from '../../data/assessment/marks.ts'
import { IconButton } from '../../shell/kit/IconButton.tsx'
import { ConfirmDialog } from '../../shell/kit/panels/ConfirmDialog.tsx'
import { Spinner } from '../../shell/kit/Spinner.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { useWriteGuard } from '../../shell/writes/writeGuard.tsx'
import { deleteExam } from './examWrites.ts'

interface DeleteExamButtonProps {
  exam: { id: Uuid; name: string }
  label: string
  /** Message after deleting, such as "Exam deleted". */
  done: string
  failed: string
}

/**
 * Deletes an exam and its timetable. Offered once the exam is closed. Asks first if the exam has marks sheets, because
 * they would lose its name.
 */
export function DeleteExamButton({ exam, label, done, failed }: DeleteExamButtonProps) {
  const { activeInstituteId } = useInstituteContext()
  const { guardWriteAction } = useWriteGuard()
  const { busy, write } = useWrite('exams')
  const [isCounting, setIsCounting] = useState(false)
  /** Says how many marks sheets the exam has. Null while no question is open. */
  const [sheetsText, setSheetsText] = useState<string | null>(null)
  const remove = () => write(() => deleteExam(exam.id), { done, failed, close: () => setSheetsText(null) })

  async function removeOrAsk() {
    setIsCounting(true)
    const sheets = await countExamSheets(activeInstituteId ?? '', exam.id).catch(() => null)
    setIsCounting(false)
    if (sheets === 0) await remove()
    else if (sheets === null) setSheetsText('It may have marks sheets: they could not be counted.')
    else setSheetsText(`It has ${counted(sheets, 'marks sheet')}.`)
  }

  const isBusy = busy || isCounting
  return (
    <>
      <IconButton
        label={label}
        size="sm"
        className="tv-exam-delete"
        aria-busy={isBusy}
        onClick={() => !isBusy && guardWriteAction(removeOrAsk)}
      >
        {isBusy ? <Spinner /> : <Trash2 />}
      </IconButton>
      {sheetsText && (
        <ConfirmDialog
          danger
          title={`Delete ${exam.name}?`}
          confirmLabel="Delete exam"
          busy={busy}
          onConfirm={() => void remove()}
          onClose={() => setSheetsText(null)}
        >
          {sheetsText} Marks sheets no longer show the name of a deleted exam, even if they are published. This cannot
          be undone.
        </ConfirmDialog>
      )}
    </>
  )
}
