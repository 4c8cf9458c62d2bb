import { formatShortDate, todayInTimeZone } from '../../core/format/dates.ts'
import type { CertificateFieldMapping } from './catalogue.ts'
import { CERTIFICATE_NUMBER_FIELD_ID } from './dataFields.ts'
import type { FieldValueMap } from './slideText.ts'

/** Student data available to certificates. */
export interface CertificateStudent {
  id: string
  name: string
  firstName?: string
  surname?: string
  /** "Class 10-A" */
  grade: string
  /** Section from the service, null for none. Needed because class and section names may contain hyphens. */
  sectionLabel?: string | null
  admissionNumber?: string | null
  rollNo: string | null
  dateOfBirth?: string | null
  parentName?: string
  parent?: string
  /** In percent. */
  attendance?: number
}

/** Details of the issuing institute. Unknown ones are blank and must be typed. */
export interface CertificateIssuer {
  name: string
  address: string
  principalName: string
  /** "2026-2027" */
  academicYear: string
}

/** A mapped text box on one student's certificate. */
export interface CertificateFieldRow extends CertificateFieldMapping {
  /** "" if neither the records nor the user have given a value. */
  value: string
  missing: boolean
  status: 'complete' | 'required-missing' | 'optional-missing'
  source: 'record' | 'issuance' | 'empty'
}

/** Values typed for one student, keyed by text box id. */
export type TypedValues = Readonly<Record<string, string>>
/** Typed values keyed by student id. Kept only while the page is open, and never saved to the students' records. */
export type IssuanceDrafts = Readonly<Record<string, TypedValues>>

/** "Class 10-A" → "Class 10" and "A" */
function classAndSection({ grade, sectionLabel }: CertificateStudent) {
  const pieces = grade.split('-').filter(Boolean)
  const last = pieces.length > 1 ? pieces.at(-1) : null
  const section = (sectionLabel === undefined ? last : sectionLabel) ?? ''
  const end = `-${section}`
  const className = grade.endsWith(end) ? grade.slice(0, -end.length) : grade.replace('—', '')
  return { className: className.trim(), section }
}

/** Returns the certificate texts known from the student's and the institute's records, keyed by data field id. */
export function buildCertificateDataRecord(
  student: CertificateStudent,
  issuer: CertificateIssuer,
  issuedOn = todayInTimeZone(),
) {
  const { className, section } = classAndSection(student)
  const { firstName = '', surname = '', attendance } = student
  return new Map<string, string | null | undefined>([
    ['student.name', student.name.trim() || `${firstName} ${surname}`],
    ['student.firstName', firstName],
    ['student.surname', surname],
    ['student.admissionNumber', student.admissionNumber],
    ['student.rollNumber', student.rollNo],
    ['student.class', className],
    ['student.section', section],
    ['student.dateOfBirth', student.dateOfBirth],
    ['student.parentName', student.parentName || student.parent],
    ['institute.name', issuer.name],
    ['institute.address', issuer.address],
    ['institute.principalName', issuer.principalName],
    ['institute.issueDate', formatShortDate(issuedOn)],
    ['academic.academicYear', issuer.academicYear],
    ['academic.class', className],
    ['academic.section', section],
    ['academic.attendancePercent', Number.isFinite(attendance) ? `${attendance}%` : ''],
  ])
}

function fieldRow(
  mapping: CertificateFieldMapping,
  text: string | null | undefined,
  source: 'record' | 'issuance',
): CertificateFieldRow {
  const value = text?.trim() ?? ''
  if (value) return { ...mapping, value, missing: false, status: 'complete', source }
  const status = mapping.required ? 'required-missing' : 'optional-missing'
  return { ...mapping, value, missing: true, status, source: 'empty' }
}

/** Fills each field from the records. Typed values are used only where the records have none. */
export function resolveFields(
  mappings: readonly CertificateFieldMapping[],
  record: ReturnType<typeof buildCertificateDataRecord>,
  typed: TypedValues = {},
): CertificateFieldRow[] {
  return mappings.map((mapping) => {
    const known = fieldRow(mapping, record.get(mapping.dataFieldId), 'record')
    return known.missing ? fieldRow(mapping, typed[mapping.targetId], 'issuance') : known
  })
}

export const isCertificateNumberField = ({ dataFieldId }: Pick<CertificateFieldMapping, 'dataFieldId'>) =>
  dataFieldId === CERTIFICATE_NUMBER_FIELD_ID

export const applyCertificateNumber = (fields: readonly CertificateFieldRow[], number = '') =>
  fields.map((field) =>
    number.trim() && isCertificateNumberField(field) ? fieldRow(field, number, 'issuance') : field,
  )

/** Number of empty fields. The certificate number does not count, because it is assigned when issuing. */
export const countMissing = (
  fields: readonly CertificateFieldRow[],
  status: Exclude<CertificateFieldRow['status'], 'complete'>,
) => fields.filter((field) => field.status === status && !isCertificateNumberField(field)).length

export const isReadyToIssue = (fields: readonly CertificateFieldRow[]) => countMissing(fields, 'required-missing') === 0

/**
 * The text of each mapped box. Boxes without a value become blank, because the design's sample text, such as "Class 10",
 * would read like a fact about the student.
 */
export const fieldValuesByTarget = (fields: readonly CertificateFieldRow[]): FieldValueMap =>
  new Map(fields.map(({ targetId, value }) => [targetId, value]))

/** Adds the typed values to the drafts of these students. */
export const applyDraftToStudents = (
  drafts: IssuanceDrafts,
  studentIds: readonly string[],
  typed: TypedValues,
): IssuanceDrafts => ({ ...drafts, ...Object.fromEntries(studentIds.map((id) => [id, { ...drafts[id], ...typed }])) })
