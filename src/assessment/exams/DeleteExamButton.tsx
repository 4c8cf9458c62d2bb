import { Trash2 } from 'lucide-react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { IconButton } from '../../shell/kit/IconButton.tsx'
import { Spinner } from '../../shell/kit/Spinner.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { deleteExam } from './examWrites.ts'

interface DeleteExamButtonProps {
  examId: Uuid
  label: string
  /** Message after deleting, such as "Exam deleted". */
  done: string
  failed: string
}

/** Deletes an exam and its timetable. Offered once the exam is closed. */
export function DeleteExamButton({ examId, label, done, failed }: DeleteExamButtonProps) {
  const { busy, write } = useWrite('exams')
  return (
    <IconButton
      label={label}
      size="sm"
      className="tv-exam-delete"
      aria-busy={busy}
      onClick={() => void write(() => deleteExam(examId), { done, failed })}
    >
      {busy ? <Spinner /> : <Trash2 />}
    </IconButton>
  )
}
