import { getAdminApiClient } from '../../core/api/admin.ts'
import { toWire } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { type AdminListResult, loadMappedList, requireList } from '../loading.ts'

export type AttendanceMethod = 'daily' | 'morning_first_period' | 'morning_afternoon' | 'period_wise'
export type AttendanceOwner = 'class_teacher' | 'current_period_teacher' | 'attendance_incharge'
export type AttendanceScope = 'institute' | 'class' | 'section'

/**
 * How and by whom students are marked from a day on. Versions are only ever added, so that past days keep the rules
 * under which they were recorded.
 */
export interface AttendanceConfigDto {
  id: Uuid
  instituteId: Uuid
  effectiveFrom: DateKey
  method: AttendanceMethod
  owner: AttendanceOwner
  scope: AttendanceScope
  classCodes: string[]
  /** "A" means section A of every class. */
  sectionCodes: string[]
  /** The newest version applies when several start on the same day. */
  createdAt: IsoTime
  createdByUserProfileId: Uuid | null
}

/** A text to sort versions by: first by date, then by creation time. Both parts have a fixed length. */
export const versionStart = ({ effectiveFrom, createdAt }: Pick<AttendanceConfigDto, 'effectiveFrom' | 'createdAt'>) =>
  effectiveFrom + createdAt

/** Sorts versions by the day from which they apply, oldest first. */
export const inOrderOfStart = <Version extends Parameters<typeof versionStart>[0]>(versions: readonly Version[]) =>
  versions.toSorted((a, b) => Number(versionStart(a) > versionStart(b)) - Number(versionStart(a) < versionStart(b)))

interface AttendanceConfigInput extends Pick<AttendanceConfigDto, 'effectiveFrom' | 'method' | 'owner' | 'scope'> {
  instituteId: Uuid
  classCodes?: string[]
  sectionCodes?: string[]
}

export async function getAttendanceConfig({ instituteId }: { instituteId: Uuid }, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<AttendanceConfigDto[]>(withQuery('/api/v1/attendance/config', { institute_id }))
}

export async function createAttendanceConfigVersion(input: AttendanceConfigInput, client = getAdminApiClient()) {
  const { effectiveFrom, method, owner, scope } = input
  const body = toWire({ ...input, instituteId: requireUuid(input.instituteId, 'institute_id') })
  const recognise = { like: { effectiveFrom, method, owner, scope } }
  return client.post<AttendanceConfigDto>('/api/v1/attendance/config', body, { recognise })
}

export async function loadAttendanceConfigVersions(
  instituteId: Uuid | null,
): Promise<AdminListResult<AttendanceConfigDto>> {
  return loadMappedList(
    instituteId,
    (id) => getAttendanceConfig({ instituteId: id }),
    (versions) =>
      requireList(versions, 'Attendance configuration').map((version) => ({
        ...version,
        classCodes: version.classCodes ?? [],
        sectionCodes: version.sectionCodes ?? [],
      })),
    'Failed to load attendance configuration',
  )
}

export const attendanceConfigQuery = instituteQuery(
  (instituteId) => adminQueryKeys.attendance(instituteId, 'config'),
  loadAttendanceConfigVersions,
)

export const useAttendanceConfigQuery = adminQueryHook(attendanceConfigQuery)
