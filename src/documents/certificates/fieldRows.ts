import { formatShortDate, toLocalDateKey } from '../../core/format/dates.ts'
import type { CertificateFieldMapping } from './catalogue.ts'
import { CERTIFICATE_NUMBER_FIELD_ID } from './dataFields.ts'
import type { FieldValueMap } from './slideText.ts'

/** What a certificate can say of a student. */
export interface CertificateStudent {
  id: string
  name: string
  firstName?: string
  surname?: string
  /** "Class 10-A" */
  grade: string
  /** As the service knows it, null for none. Class and section may hold hyphens of their own. */
  sectionLabel?: string | null
  admissionNumber?: string | null
  rollNo: string | null
  dateOfBirth?: string | null
  parentName?: string
  parent?: string
  /** In percent. */
  attendance?: number
}

/** Who issues it. What nobody knows is blank, and asked for. */
export interface CertificateIssuer {
  name: string
  address: string
  principalName: string
  /** "2026-2027" */
  academicYear: string
}

/** One mapped box on the certificate of one student. */
export interface CertificateFieldRow extends CertificateFieldMapping {
  /** "" when it is missing. */
  value: string
  missing: boolean
  status: 'complete' | 'required-missing' | 'optional-missing'
  source: 'record' | 'issuance' | 'empty'
}

/** What was typed for one student, by the ids of the boxes. */
export type TypedValues = Readonly<Record<string, string>>
/** The same for several students, by their ids. It lives as long as the page: no record is changed. */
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

/** The texts that records hold, by the ids of the data fields. */
export function buildCertificateDataRecord(
  student: CertificateStudent,
  issuer: CertificateIssuer,
  issuedOn = toLocalDateKey(),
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

/** What is typed fills only what the records leave open. */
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

/** How many fields are empty. The number comes by itself, so it never counts. */
export const countMissing = (
  fields: readonly CertificateFieldRow[],
  status: Exclude<CertificateFieldRow['status'], 'complete'>,
) => fields.filter((field) => field.status === status && !isCertificateNumberField(field)).length

export const isReadyToIssue = (fields: readonly CertificateFieldRow[]) => countMissing(fields, 'required-missing') === 0

export const fieldValuesByTarget = (fields: readonly CertificateFieldRow[]): FieldValueMap =>
  new Map(fields.filter(({ missing }) => !missing).map(({ targetId, value }) => [targetId, value]))

/** Gives each of these students the texts for some boxes. */
export const applyDraftToStudents = (
  drafts: IssuanceDrafts,
  studentIds: readonly string[],
  typed: TypedValues,
): IssuanceDrafts => ({ ...drafts, ...Object.fromEntries(studentIds.map((id) => [id, { ...drafts[id], ...typed }])) })
