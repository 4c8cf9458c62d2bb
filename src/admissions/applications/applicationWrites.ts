import { getAdminApiClient } from '../../core/api/admin.ts'
import { changedFields, toWire } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { wireDay } from '../../core/api/wireDay.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { withUsualDigits } from '../../core/format/digits.ts'
import { textOrNull } from '../../core/format/textOrNull.ts'
import {
  type AdmissionApplicationDto,
  type AdmissionDocumentDto,
  applicationPath,
} from '../../data/admissions/admissions.ts'
import type { Gender, GuardianRelationship } from '../../data/people/students.ts'

export interface AdmissionDecision {
  status: 'approved' | 'rejected'
  decisionNote?: string
}

export async function transitionAdmissionApplication(
  applicationId: Uuid,
  decision: AdmissionDecision,
  client = getAdminApiClient(),
) {
  const path = `${applicationPath(applicationId)}/transition`
  return client.post<AdmissionApplicationDto>(path, toWire(decision), { expectedFields: { ...decision } })
}

export async function updateAdmissionDocument(
  documentId: Uuid,
  { status, note }: Partial<Pick<AdmissionDocumentDto, 'status' | 'note'>>,
  client = getAdminApiClient(),
) {
  const id = requireUuid(documentId, 'document_id')
  return client.patch<AdmissionDocumentDto>(`/api/v1/admissions/documents/${id}`, changedFields({ status, note }))
}

export interface NewStudent {
  firstName: string
  surname: string
  address: string
  gender: Gender
  dateOfBirth: string
  classLabel: string
  sectionLabel: string
  rollNo: string
  admissionNumber: string
  parentName: string
  parentPhone: string
  parentEmail: string
  parentRelationship: GuardianRelationship
  createParentAccount: boolean
}

export async function convertAdmissionToStudent(
  applicationId: Uuid,
  student: NewStudent,
  client = getAdminApiClient(),
) {
  const path = applicationPath(applicationId)
  return client.post<{ studentId: Uuid; parentId: Uuid | null }>(
    `${path}/convert-to-student`,
    toWire({
      ...student,
      firstName: student.firstName.trim(),
      surname: student.surname.trim(),
      address: student.address.trim(),
      dateOfBirth: wireDay(student.dateOfBirth, 'date_of_birth'),
      rollNo: textOrNull(withUsualDigits(student.rollNo)),
      admissionNumber: textOrNull(withUsualDigits(student.admissionNumber)),
      bloodGroup: null,
      parentName: student.parentName.trim(),
      parentEmail: textOrNull(student.parentEmail)?.toLowerCase() ?? null,
    }),
    // Safe to send again, because the service creates only one student per application.
    { record: path, expectedFields: { convertedStudentId: 'waiting' } },
  )
}
