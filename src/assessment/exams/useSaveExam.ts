import { useRef } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { ExamDto } from '../../data/exams.ts'
import { waitsAsDraft } from '../waitsAsDraft.ts'
import { type CreateExamInput, createExam, updateExam } from './examWrites.ts'

/**
 * Creates an exam and, if asked, publishes its timetable, which takes a second request. When that fails, the next try
 * goes on with the exam that is there already.
 */
export function useSaveExam(instituteId: Uuid) {
  const created = useRef<ExamDto>(null)

  return async function save(exam: Omit<CreateExamInput, 'instituteId'>, publish: boolean): Promise<ExamDto> {
    const { academicYearId, ...fields } = exam
    const scheduleStatus = publish ? 'published' : undefined
    // No change moves an exam into another year.
    if (created.current?.academicYearId === academicYearId) {
      return updateExam(created.current.id, { ...fields, scheduleStatus })
    }
    created.current = await createExam({ instituteId, ...exam }).catch((error: unknown) => {
      throw publish ? waitsAsDraft(error, 'Its timetable is a draft until you publish it.') : error
    })
    return scheduleStatus ? updateExam(created.current.id, { scheduleStatus }) : created.current
  }
}
