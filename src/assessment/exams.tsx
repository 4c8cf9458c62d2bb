import { institutePage } from '../shell/frame/institutePage.tsx'
import { ExamsOverview } from './exams/ExamsOverview.tsx'
import { ExamTimetablePanel } from './exams/ExamTimetablePanel.tsx'
import { useExams } from './exams/useExams.ts'
import './exams/exams.css'

export const component = institutePage({ id: '' }, function ExamsPage({ instituteId, filters }) {
  const { exams, timetables } = useExams(instituteId)
  const timetable = timetables.find(({ examId }) => examId === filters.id)
  // An exam without papers has no timetable to open, so show the overview, which lists such exams too.
  const isOpen = filters.id && (timetable || exams.status === 'loading')

  return isOpen ? (
    <ExamTimetablePanel instituteId={instituteId} timetable={timetable} />
  ) : (
    <ExamsOverview instituteId={instituteId} exams={exams} timetables={timetables} />
  )
})
