import type { IsoTime } from '../../core/api/wireTypes.ts'
import { createClientDataStore } from '../../core/storage/clientStore.ts'
import { writeJson } from '../../core/storage/storage.ts'
import { getInstituteScope } from '../../core/tenant/scope.ts'
import { currentDate, currentTime } from '../../core/timing/clock.ts'
import type { CertificateTemplate } from './catalogue.ts'

/** A certificate that was made on this device. */
export interface IssuedCertificateRecord {
  id: string
  /** "CERT/2026/000001" */
  certificateNumber: string
  sequence: number
  year: number
  studentId: string
  studentName: string
  admissionNumber?: string
  categoryId: string
  categoryName: string
  templateId: string
  templateFamilyId: string
  templateVersion: number
  templateName: string
  issuedAt: IsoTime
  issuedById: string
  issuedByName: string
  /** "" until the file is saved. */
  fileName: string
  fileKind: 'pptx' | 'html'
  /** The zip or HTML file, if several certificates were saved together. */
  bundleFileName?: string
  /** Always "issued", because only the service's ledger knows which certificates are revoked. */
  status: 'issued'
}

export interface CertificateNumberingState {
  version: 1
  /** "CERT/{YEAR}/{NUMBER}" */
  format: string
  digits: number
  /** Last sequence used per year, such as `{ 2026: 12 }`. */
  sequenceByYear: Record<string, number>
  issued: IssuedCertificateRecord[]
}

const DEFAULT_FORMAT = 'CERT/{YEAR}/{NUMBER}'
const DEFAULT_DIGITS = 6
const MIN_DIGITS = 3
const MAX_DIGITS = 8
/** Limits the search for a free number, which would never end if the format did not contain the number. */
const MAX_ATTEMPTS = 10_000

const textOr = (value: unknown, standard: string) => (typeof value === 'string' && value.trim()) || standard
const numberOr = (value: unknown, standard: number) => (typeof value === 'number' ? value : standard)

function digitsOf(value: unknown) {
  const digits = value === null || value === '' ? Number.NaN : Number(value)
  return Number.isFinite(digits) ? Math.min(MAX_DIGITS, Math.max(MIN_DIGITS, Math.round(digits))) : DEFAULT_DIGITS
}

function toRecord(record: Partial<IssuedCertificateRecord>): IssuedCertificateRecord {
  const certificateNumber = textOr(record.certificateNumber, '')
  const issuedAt = textOr(record.issuedAt, currentDate().toISOString())
  const templateId = record.templateId ?? ''
  return {
    id: textOr(record.id, `iss-${certificateNumber}`),
    certificateNumber,
    sequence: numberOr(record.sequence, 0),
    year: numberOr(record.year, new Date(issuedAt).getFullYear()),
    studentId: record.studentId ?? '',
    studentName: record.studentName ?? '',
    admissionNumber: record.admissionNumber,
    categoryId: record.categoryId ?? '',
    categoryName: textOr(record.categoryName, 'Uncategorised'),
    templateId,
    templateFamilyId: record.templateFamilyId ?? templateId,
    templateVersion: numberOr(record.templateVersion, 1),
    templateName: record.templateName ?? 'Certificate',
    issuedAt,
    issuedById: record.issuedById ?? 'admin',
    issuedByName: textOr(record.issuedByName, 'Admin'),
    fileName: record.fileName ?? '',
    fileKind: record.fileKind === 'html' ? 'html' : 'pptx',
    bundleFileName: record.bundleFileName,
    status: 'issued',
  }
}

function toNumbering(stored: unknown): CertificateNumberingState {
  const { format, digits, sequenceByYear, issued } = { ...(stored as Partial<CertificateNumberingState> | null) }
  return {
    version: 1,
    format: textOr(format, DEFAULT_FORMAT),
    digits: digitsOf(digits),
    sequenceByYear: { ...sequenceByYear },
    issued: (Array.isArray(issued) ? issued : []).map(toRecord).filter((record) => record.certificateNumber),
  }
}

/**
 * Keeps unsaved state in memory: templates can fill the storage, and a number must not be used again because it could
 * not be saved.
 */
export const certificateNumbering = createClientDataStore({
  storageKey: () => `tavrin.admin.certificate-numbering.v1.${getInstituteScope()}` as const,
  eventName: 'tavrin-admin-certificate-numbering-changed',
  seed: () => toNumbering(null),
  normalize: toNumbering,
  keepsUnsaved: true,
})

/** Shares the certificates with the family applications in this browser. */
function shareWithPortals({ issued }: CertificateNumberingState) {
  const certificates = issued.map((record) => ({
    id: record.id,
    studentId: record.studentId,
    aliases: [],
    title: record.templateName,
    categoryName: record.categoryName,
    templateName: record.templateName,
    templateVersion: record.templateVersion,
    certificateNumber: record.certificateNumber,
    issuedOn: record.issuedAt,
    issuedBy: record.issuedByName,
    fileName: record.fileName,
    status: record.status,
  }))
  writeJson('tavrin.shared.issued-certificates.v1', { updatedAt: currentDate().toISOString(), certificates })
  globalThis.dispatchEvent?.(new Event('tavrin-issued-certificates-sync'))
}

const save = (state: CertificateNumberingState) => shareWithPortals(certificateNumbering.set(state))

interface NumberParts extends Pick<CertificateNumberingState, 'format' | 'digits'> {
  year: number
  sequence: number
}

const formatCertificateNumber = ({ format, digits, year, sequence }: NumberParts) =>
  format.replaceAll(/\{year\}/gi, String(year)).replaceAll(/\{number\}/gi, String(sequence).padStart(digits, '0'))

interface CertificateNumber {
  certificateNumber: string
  sequence: number
  year: number
}

/**
 * Returns the next free numbers of a year. `taken` are the numbers in the service's ledger, because colleagues issue
 * certificates on other devices.
 */
export function allocateCertificateNumbers(
  { format, digits, sequenceByYear, issued }: CertificateNumberingState,
  count: number,
  date: Date,
  taken: Iterable<string>,
): CertificateNumber[] {
  const year = date.getFullYear()
  const used = new Set([...issued.map(({ certificateNumber }) => certificateNumber), ...taken])
  const last = (sequenceByYear[year] ?? 0) + used.size + MAX_ATTEMPTS
  const free: CertificateNumber[] = []
  for (let sequence = (sequenceByYear[year] ?? 0) + 1; free.length < count; sequence++) {
    if (sequence > last) throw new Error('Could not allocate a unique certificate number')
    const certificateNumber = formatCertificateNumber({ format, digits, year, sequence })
    if (used.has(certificateNumber)) continue
    used.add(certificateNumber)
    free.push({ certificateNumber, sequence, year })
  }
  return free
}

/** The numbers certificates would get now, without reserving them. Empty if none can be found. */
export function previewNextCertificateNumbers(
  state: CertificateNumberingState,
  count: number,
  taken: Iterable<string>,
): string[] {
  try {
    return allocateCertificateNumbers(state, count, currentDate(), taken).map(
      ({ certificateNumber }) => certificateNumber,
    )
  } catch {
    return []
  }
}

interface NewCertificates {
  template: Pick<CertificateTemplate, 'id' | 'familyId' | 'name' | 'version' | 'categoryId'>
  categoryName: string
  issuedBy: { id: string; name: string }
  rows: readonly Pick<IssuedCertificateRecord, 'studentId' | 'studentName' | 'admissionNumber'>[]
  taken: Iterable<string>
  at?: Date
}

const newRecordId = () => `iss-${currentTime().toString(36)}-${Math.random().toString(36).slice(2, 8)}`

/** Assigns numbers and stores the records, before any file is created. */
export function issueCertificateRecords({
  template,
  categoryName,
  issuedBy,
  rows,
  taken,
  at = currentDate(),
}: NewCertificates): IssuedCertificateRecord[] {
  const state = certificateNumbering.load()
  const numbers = allocateCertificateNumbers(state, rows.length, at, taken)
  const last = numbers.at(-1)
  if (!last) return []
  const records = rows.map(({ studentId, studentName, admissionNumber }, index) =>
    toRecord({
      ...numbers[index],
      id: newRecordId(),
      studentId,
      studentName,
      admissionNumber,
      categoryId: template.categoryId,
      categoryName,
      templateId: template.id,
      templateFamilyId: template.familyId,
      templateVersion: template.version,
      templateName: template.name,
      issuedAt: at.toISOString(),
      issuedById: issuedBy.id,
      issuedByName: issuedBy.name,
    }),
  )
  save({
    ...state,
    sequenceByYear: { ...state.sequenceByYear, [last.year]: last.sequence },
    issued: [...state.issued, ...records],
  })
  return records
}

type IssuedFile = Pick<IssuedCertificateRecord, 'id' | 'fileName' | 'fileKind' | 'bundleFileName'>

/** Stores the file name of each certificate. */
export function updateIssuedCertificateFiles(files: readonly IssuedFile[]) {
  const byId = new Map(files.map((file) => [file.id, file]))
  const state = certificateNumbering.load()
  const issued = state.issued.map((record) => ({ ...record, ...byId.get(record.id) }))
  save({ ...state, issued })
}
