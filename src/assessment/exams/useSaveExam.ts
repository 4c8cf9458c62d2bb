import { useRef } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { ExamDto } from '../../data/assessment/exams.ts'
import { waitsAsDraft } from '../waitsAsDraft.ts'
import { type CreateExamInput, createExam, updateExam } from './examWrites.ts'

/**
 * Creates an exam and, if asked, publishes its timetable with a second request. If the second request fails, the next
 * attempt updates the exam that the first one created.
 */
export function useSaveExam(instituteId: Uuid) {
  const created = useRef<ExamDto>(null)

  return async function save(exam: Omit<CreateExamInput, 'instituteId'>, publish: boolean): Promise<ExamDto> {
    const { academicYearId, ...fields } = exam
    const scheduleStatus = publish ? 'published' : undefined
    // An exam's year cannot be changed, so another year needs a new exam.
    if (created.current?.academicYearId === academicYearId) {
      return updateExam(created.current.id, { ...fields, scheduleStatus })
    }
    created.current = await createExam({ instituteId, ...exam }).catch((error: unknown) => {
      throw publish ? waitsAsDraft(error, 'Its timetable is a draft until you publish it.') : error
    })
    return scheduleStatus ? updateExam(created.current.id, { scheduleStatus }) : created.current
  }
}
