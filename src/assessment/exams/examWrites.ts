import { getAdminApiClient } from '../../core/api/admin.ts'
import { changedFields, toWire } from '../../core/api/changes.ts'
import { requireUuid, requireUuids } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { ExamDto, ExamPaperDto } from '../../data/assessment/exams.ts'

/** A paper to be sent. The service assigns its id. */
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
  /** The complete list of papers, which replaces the stored one. */
  subjectSchedules?: readonly NewExamPaper[]
}

export interface CreateExamInput extends ExamFields {
  instituteId: Uuid
  academicYearId: Uuid
}

export type ExamPatch = Partial<ExamFields & Pick<ExamDto, 'scheduleStatus' | 'lifecycleStatus'>>

const examPath = (examId: Uuid) => `/api/v1/exams/${requireUuid(examId, 'exam_id')}`

const examBody = (exam: ExamPatch) =>
  toWire({
    ...exam,
    name: exam.name?.trim(),
    header: exam.header?.trim(),
    targetSections: exam.targetSections?.map(({ sectionId, classId }) =>
      toWire({ sectionId: sectionId.trim(), classId: classId.trim() }),
    ),
    // Leave out the ids of existing papers, because the service assigns new ones.
    subjectSchedules: exam.subjectSchedules?.map(
      ({ subjectId, paperDate, startsAt, endsAt, room, invigilatorTeacherId }) =>
        toWire({ subjectId: subjectId.trim(), paperDate, startsAt, endsAt, room, invigilatorTeacherId }),
    ),
  })

/** A new exam is a draft until its timetable is published. */
export async function createExam(
  { instituteId, academicYearId, ...exam }: CreateExamInput,
  client = getAdminApiClient(),
) {
  const place = toWire(requireUuids({ instituteId, academicYearId }))
  const { name, startDate, endDate } = exam
  const recognise = { in: withQuery('/api/v1/exams', place), like: { name, startDate, endDate } }
  return client.post<ExamDto>('/api/v1/exams', { ...place, ...examBody(exam) }, { recognise })
}

/** Missing fields stay unchanged. */
export async function updateExam(examId: Uuid, patch: ExamPatch, client = getAdminApiClient()) {
  return client.patch<ExamDto>(examPath(examId), changedFields(examBody(patch)))
}

/** Also deletes the exam's timetable. */
export async function deleteExam(examId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(examPath(examId))
}
