import type { DateKey } from '../../core/format/dates.ts'
import { readJson, writeJson } from '../../core/storage/storage.ts'
import type { AttendanceConfigDto, AttendanceMethod } from '../../data/attendance/attendanceConfig.ts'

const KEY = 'tavrin.attendance-config.v1'

const firstVersion = (effectiveFrom: DateKey, method: AttendanceMethod): AttendanceConfigDto => ({
  id: `config-${effectiveFrom}`,
  instituteId: '',
  effectiveFrom,
  method,
  owner: 'class_teacher',
  scope: 'institute',
  classCodes: [],
  sectionCodes: [],
  createdAt: `${effectiveFrom}T00:00:00.000Z`,
  createdByUserProfileId: null,
})

/**
 * Returns the attendance rules stored on this device. By default the method changes twice a year, so that reports cover
 * all three methods.
 */
export function loadLocalAttendanceConfig(): AttendanceConfigDto[] {
  const stored = readJson(KEY)
  if (Array.isArray(stored)) return stored as AttendanceConfigDto[]
  const first = [
    firstVersion('2026-04-01', 'daily'),
    firstVersion('2026-06-01', 'morning_afternoon'),
    firstVersion('2026-09-01', 'period_wise'),
  ]
  writeJson(KEY, first)
  return first
}
