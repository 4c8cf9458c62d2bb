import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { ExamListItem } from '../../data/assessment/exams.ts'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { AddExamPaperDialog } from './AddExamPaperDialog.tsx'

/**
 * Adds the first paper of an exam. Later papers are added in the exam's timetable, which exists only once there is a
 * paper.
 */
export function AddFirstPaper({ instituteId, exam }: { instituteId: Uuid; exam: ExamListItem }) {
  const { id: examId, startTime, endTime } = exam
  const [isOpen, setIsOpen] = useState(false)
  return (
    <>
      <WriteButton size="sm" onClick={() => setIsOpen(true)}>
        Add paper
      </WriteButton>
      {isOpen && (
        <AddExamPaperDialog
          instituteId={instituteId}
          timetable={{ examId, startTime, endTime, slots: [] }}
          onClose={() => setIsOpen(false)}
        />
      )}
    </>
  )
}
