import { getAdminApiClient } from '../../core/api/admin.ts'
import { changedFields } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { ExamDto, ExamPaperDto } from '../../data/exams.ts'

/** A paper as it is sent. The service gives it an id. */
export type NewExamPaper = Omit<ExamPaperDto, 'id' | 'invigilatorTeacherId'> & { invigilatorTeacherId?: Uuid | null }

interface ExamFields
  extends Pick<
    ExamDto,
    'name' | 'startDate' | 'endDate' | 'totalMarks' | 'internalMarks' | 'externalMarks' | 'audienceScope'
  > {
  header: string
  defaultStartsAt: string
  defaultEndsAt: string
  targetSections?: ExamDto['targetSections']
  /** All papers: they take the place of those before. */
  subjectSchedules?: readonly NewExamPaper[]
}

export interface CreateExamInput extends ExamFields {
  instituteId: Uuid
  academicYearId: Uuid
}

export type ExamPatch = Partial<ExamFields & Pick<ExamDto, 'scheduleStatus' | 'lifecycleStatus'>>

const examPath = (examId: Uuid) => `/api/v1/exams/${requireUuid(examId, 'exam_id')}`

const wireFields = (exam: Partial<ExamFields>) => ({
  name: exam.name?.trim(),
  header: exam.header?.trim(),
  start_date: exam.startDate,
  end_date: exam.endDate,
  default_starts_at: exam.defaultStartsAt,
  default_ends_at: exam.defaultEndsAt,
  total_marks: exam.totalMarks,
  internal_marks: exam.internalMarks,
  external_marks: exam.externalMarks,
  audience_scope: exam.audienceScope,
  target_sections: exam.targetSections?.map(({ sectionId, classId }) => ({
    section_id: sectionId.trim(),
    class_id: classId.trim(),
  })),
  subject_schedules: exam.subjectSchedules?.map((paper) => ({
    subject_id: paper.subjectId.trim(),
    paper_date: paper.paperDate,
    starts_at: paper.startsAt,
    ends_at: paper.endsAt,
    room: paper.room,
    invigilator_teacher_id: paper.invigilatorTeacherId,
  })),
})

/** A new exam is a draft until its timetable is published. */
export async function createExam(
  { instituteId, academicYearId, ...exam }: CreateExamInput,
  client = getAdminApiClient(),
) {
  return client.post<ExamDto>('/api/v1/exams', {
    institute_id: requireUuid(instituteId, 'institute_id'),
    academic_year_id: requireUuid(academicYearId, 'academic_year_id'),
    ...wireFields(exam),
  })
}

/** An absent field stays as it is. */
export async function updateExam(examId: Uuid, patch: ExamPatch, client = getAdminApiClient()) {
  const { scheduleStatus: schedule_status, lifecycleStatus: lifecycle_status } = patch
  return client.patch<ExamDto>(
    examPath(examId),
    changedFields({ ...wireFields(patch), schedule_status, lifecycle_status }),
  )
}

/** Its timetable goes with it. */
export async function deleteExam(examId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(examPath(examId))
}
