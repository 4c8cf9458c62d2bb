/** Where the text of a mapped box can come from. The console's mappings name these. */
export type CertificateDataFieldId = (typeof OWN_FIELDS)[number] | (typeof SHARED_FIELDS)[number]

export const CERTIFICATE_NUMBER_FIELD_ID = 'institute.certificateNumber'

/** Each student has an own value. */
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

/** One value can stand on the certificates of a whole class. */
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

/** A field that nobody knows counts as the student's own, so that it is never filled for others. */
export const isStudentSpecificField = (id: string) => !SHARED_FIELDS.some((field) => field === id)
