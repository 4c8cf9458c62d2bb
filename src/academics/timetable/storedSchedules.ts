import type { Uuid } from '../../core/api/wireTypes.ts'
import { readJson, storedKeys, writeJson } from '../../core/storage/storage.ts'
import type { StoredKey } from '../../core/storage/stored.ts'
import { getTenantScope } from '../../core/tenant/scope.ts'
import { type BellSchedule, defaultBellSchedule, generateBellItems } from './bellSchedule.ts'

// The service stores only the slots. The schedule of the school day is saved on this device.
const PREFIX = 'tavrin.admin.timetable-schedule.v1'

const instituteKey = (): StoredKey => `${PREFIX}.${getTenantScope()}`
const sectionKeyPrefix = (instituteId: Uuid | null) =>
  `${PREFIX}.section.${instituteId?.trim() || getTenantScope()}.` as const

/** Reads a stored schedule. Returns null if there is none: for new tenants the key holds an empty list. */
function readSchedule(key: StoredKey): BellSchedule | null {
  const stored = readJson(key) as Partial<BellSchedule> | null
  if (!Array.isArray(stored?.days)) return null
  const schedule = { ...defaultBellSchedule(), ...stored }
  return Array.isArray(stored.bellItems) ? schedule : { ...schedule, bellItems: generateBellItems(schedule) }
}

/** The template for new timetables. It is not used for a section without a schedule. */
export const loadInstituteBellSchedule = () => readSchedule(instituteKey()) ?? defaultBellSchedule()

export const saveInstituteBellSchedule = (schedule: BellSchedule) => writeJson(instituteKey(), schedule)

export const loadSectionBellSchedule = (sectionId: Uuid, instituteId: Uuid | null) =>
  readSchedule(`${sectionKeyPrefix(instituteId)}${sectionId.trim()}`)

/** Returns false if the browser's storage is full or blocked. */
export const saveSectionBellSchedule = (sectionId: Uuid, schedule: BellSchedule, instituteId: Uuid | null) =>
  writeJson(`${sectionKeyPrefix(instituteId)}${sectionId.trim()}`, schedule)

export function listScheduledSectionIds(instituteId: Uuid | null): Uuid[] {
  const prefix = sectionKeyPrefix(instituteId)
  return storedKeys().flatMap((key) => (key.startsWith(prefix) ? key.slice(prefix.length) : []))
}
