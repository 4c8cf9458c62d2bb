import type { AccessStatus } from '../../core/api/wireTypes.ts'
import { readAsDataUrl } from '../../core/files/prepareUpload.ts'
import { dateFormat } from '../../core/format/dateFormat.ts'
import { readJson, writeJson } from '../../core/storage/storage.ts'
import { getTenantScope, subscribeTenantChanges } from '../../core/tenant/scope.ts'
import { currentDate } from '../../core/timing/clock.ts'
import { readBlobAsset } from './blobAssets.ts'

/** A document of a student who is stored only on this device, not by the service. */

export interface AdmissionDocument {
  previewAssetId?: string
  previewDataUrl: string
  [field: string]: unknown
}

interface StudentDirectoryRow {
  id: string
  name: string
  firstName?: string
  surname?: string
  /** "10-A" */
  grade: string
  admissionNumber?: string | null
  rollNo: string
  dateOfBirth?: string | null
  status?: string
  accessStatus: AccessStatus
  /** In percent. */
  attendance?: number
  parent?: string
  parentName?: string
  parentPhone?: string
  address?: string
  photoAssetId?: string
  photoDataUrl?: string
  admissionDocuments: AdmissionDocument[]
  /** "05 Jun 2026" */
  idCardIssuedOn: string
  idCardValidTill?: string
  bloodGroup?: string
  emergencyContact?: string
  house?: string
}

type Fields = Record<string, unknown>

export const STUDENTS_CHANGED_EVENT = 'tavrin-students-changed'

const issueDate = dateFormat({ day: '2-digit', month: 'short', year: 'numeric' })
const isFields = (value: unknown): value is Fields => typeof value === 'object' && value !== null
const textOf = (value: unknown) => (typeof value === 'string' && value.trim()) || undefined

function rollNoOf({ id, rollNo, admissionNumber }: Fields): string {
  const admission = textOf(admissionNumber)
  const digits = (textOf(id) ?? '').replace(/\D/g, '').slice(-2)
  return textOf(rollNo) ?? (admission === id ? undefined : admission) ?? (digits ? digits.padStart(2, '0') : '—')
}

function normalizeDocument(document: Fields): AdmissionDocument {
  return {
    ...document,
    previewAssetId: textOf(document.previewAssetId),
    previewDataUrl: textOf(document.previewDataUrl) ?? '',
  }
}

function normalizeRow(row: Fields): StudentDirectoryRow {
  const documents = Array.isArray(row.admissionDocuments) ? row.admissionDocuments : []
  return {
    ...(row as unknown as StudentDirectoryRow),
    accessStatus: (row.accessStatus as AccessStatus | undefined) ?? 'active',
    rollNo: rollNoOf(row),
    admissionDocuments: documents.filter(isFields).map(normalizeDocument),
    idCardIssuedOn: textOf(row.idCardIssuedOn) ?? issueDate.format(currentDate()),
    idCardValidTill: textOf(row.idCardValidTill),
    photoAssetId: textOf(row.photoAssetId),
    photoDataUrl: textOf(row.photoDataUrl),
    bloodGroup: textOf(row.bloodGroup),
    emergencyContact: textOf(row.emergencyContact),
    house: textOf(row.house),
  }
}

let copy: { key: string; rows: StudentDirectoryRow[] } | null = null
let followsTenant = false

function forget() {
  copy = null
}

/** The students of the current institute. Stores an empty list if there is none yet. */
export function loadStudentDirectory(): StudentDirectoryRow[] {
  if (!followsTenant) {
    followsTenant = true
    subscribeTenantChanges(forget)
  }
  const key = `tavrin.admin.students.v2.${getTenantScope()}` as const
  if (copy?.key !== key) {
    const stored = readJson(key)
    if (!Array.isArray(stored)) writeJson(key, [])
    copy = { key, rows: Array.isArray(stored) ? stored.filter(isFields).map(normalizeRow) : [] }
    void fillInPictures(copy)
  }
  return copy.rows.map((row) => ({ ...row }))
}

/** Adds the pictures once IndexedDB has returned them, and fires an event so that components re-render. */
async function fillInPictures(filled: NonNullable<typeof copy>) {
  const rows = await Promise.all(
    filled.rows.map(async (row) => ({
      ...row,
      photoDataUrl: await pictureOf(row.photoAssetId, row.photoDataUrl),
      admissionDocuments: await Promise.all(
        row.admissionDocuments.map(async (document) => ({
          ...document,
          previewDataUrl: (await pictureOf(document.previewAssetId, document.previewDataUrl)) ?? '',
        })),
      ),
    })),
  )
  // The user may have changed to another institute meanwhile.
  if (copy !== filled) return
  const hasNewPhoto = rows.some((row, index) => row.photoDataUrl !== filled.rows[index]?.photoDataUrl)
  filled.rows = rows
  if (hasNewPhoto) globalThis.dispatchEvent(new Event(STUDENTS_CHANGED_EVENT))
}

async function pictureOf(assetId: string | undefined, dataUrl: string | undefined) {
  if (!assetId || dataUrl?.startsWith('data:')) return dataUrl
  const blob = await readBlobAsset(assetId)
  return blob ? readAsDataUrl(blob) : dataUrl
}
