import { useRef } from 'react'
import { ApiClientError, isQueuedOffline } from '../../core/api/error.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { ExamDto } from '../../data/exams.ts'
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
      throw publish && isQueuedOffline(error) ? draftWaits(error as ApiClientError) : error
    })
    return scheduleStatus ? updateExam(created.current.id, { scheduleStatus }) : created.current
  }
}

/** The timetable cannot be published before the exam has an id. Nobody should believe that it will be. */
const draftWaits = ({ status, code, details }: ApiClientError) =>
  new ApiClientError({
    status,
    code,
    details,
    message: 'Saved offline as a draft — publish its timetable when you are back online',
  })
