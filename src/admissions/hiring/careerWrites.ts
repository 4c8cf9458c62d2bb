import { getAdminApiClient } from '../../core/api/admin.ts'
import { changedFields, toWire } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { wireDay } from '../../core/api/wireDay.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { textOrNull } from '../../core/format/textOrNull.ts'
import type { CareerJobDto } from '../../data/admissions/careers.ts'
import type { TeacherDto } from '../../data/people/teachers.ts'
import { teacherRoleToTeachingScope } from '../../data/people/teacherWords.ts'
import type { HiringForm } from './hiringForm.ts'

export async function updateCareerJob(
  jobId: Uuid,
  { status }: Partial<Pick<CareerJobDto, 'status'>>,
  client = getAdminApiClient(),
) {
  return client.patch<CareerJobDto>(`/api/v1/careers/jobs/${requireUuid(jobId, 'job_id')}`, changedFields({ status }))
}

interface NewTeacher extends HiringForm {
  department: string
}

export async function convertCareerApplicationToTeacher(
  applicationId: Uuid,
  teacher: NewTeacher,
  client = getAdminApiClient(),
) {
  const path = `/api/v1/careers/applications/${requireUuid(applicationId, 'application_id')}`
  const answer = await client.post<{ teacher: TeacherDto }>(
    `${path}/convert-to-teacher`,
    toWire({
      displayName: teacher.name.trim(),
      department: teacher.department,
      teachingScope: teacherRoleToTeachingScope(teacher.role),
      portalAccessLevel: 'faculty_grading',
      status: teacher.createHarbelleAccount ? 'pending' : 'active',
      phone: textOrNull(teacher.phone),
      email: textOrNull(teacher.email)?.toLowerCase() ?? null,
      qualification: textOrNull(teacher.qualification),
      employeeId: textOrNull(teacher.employeeId),
      dateOfBirth: wireDay(teacher.dateOfBirth, 'date_of_birth'),
    }),
    // Safe to send again, because the service creates only one teacher per candidate.
    { record: path, expectedFields: { convertedTeacherId: 'waiting' } },
  )
  return answer.teacher
}
