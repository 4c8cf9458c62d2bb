/** Ids of the data that can fill a text box. The `mappings` of a certificate template refer to them. */
export type CertificateDataFieldId = (typeof OWN_FIELDS)[number] | (typeof SHARED_FIELDS)[number]

export const CERTIFICATE_NUMBER_FIELD_ID = 'institute.certificateNumber'

/** Values that differ per student. */
const OWN_FIELDS = [
  'student.name',
  'student.firstName',
  'student.surname',
  'student.admissionNumber',
  'student.rollNumber',
  'student.class',
  'student.section',
  'student.dateOfBirth',
  'student.parentName',
  CERTIFICATE_NUMBER_FIELD_ID,
  'academic.class',
  'academic.section',
  'academic.result',
  'academic.percentage',
  'academic.attendancePercent',
  'sports.position',
  'sports.achievement',
  'cultural.role',
  'cultural.prize',
  'events.role',
] as const

/** Values that can be the same for a whole class. */
const SHARED_FIELDS = [
  'teacher.name',
  'teacher.employeeId',
  'teacher.department',
  'teacher.designation',
  'institute.name',
  'institute.address',
  'institute.principalName',
  'institute.issueDate',
  'academic.academicYear',
  'academic.subject',
  'academic.examName',
  'sports.sportName',
  'sports.meetName',
  'sports.category',
  'cultural.activityName',
  'cultural.eventName',
  'events.eventName',
  'events.eventDate',
  'events.venue',
] as const

/** Unknown fields count as specific to a student, so that one student's value is never applied to all. */
export const isStudentSpecificField = (id: string) => !SHARED_FIELDS.some((field) => field === id)
