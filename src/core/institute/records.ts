/*
 * Reads and writes institutes and their settings through the admin API client. Ids pass through
 * requireUuid before they become part of a path, and bodies of writes are built with
 * changedFields. A settings update starts with only the changed keys; withWholeSettings then
 * merges them into what the service currently holds, so that a screen does not wipe out settings
 * it knows nothing about.
 */
import { getAdminApiClient, getServiceClient } from '../api/admin.ts'
import { changedFields } from '../api/changes.ts'
import { requireUuid } from '../api/ids.ts'
import type { IsoTime, Uuid } from '../api/wireTypes.ts'
import type { Completion } from '../api/write.ts'
import { type InstituteProfile, withInstituteProfile } from './profile.ts'

export type InstituteKind = 'school' | 'junior_college' | 'degree_college' | 'engineering' | 'university'
export type InstituteStatus = 'active' | 'inactive' | 'suspended' | 'archived'

export interface InstituteDto {
  id: Uuid
  name: string
  code: string
  kind: InstituteKind
  status: InstituteStatus
  createdAt: IsoTime
  updatedAt: IsoTime
}

export interface InstituteSettingsDto {
  /** "Asia/Kolkata" */
  timezone: string
  /** "en-IN" */
  locale: string
  /** Free-form. Send the whole object back, including unknown keys. */
  settings: Record<string, unknown>
  updatedAt: IsoTime
}

const INSTITUTES_PATH = '/api/v1/institutes'

/**
 * The default client is looked up on each call, not when the module loads, and a caller can pass
 * another one.
 */
export async function listInstitutes(client = getAdminApiClient()) {
  return client.get<InstituteDto[]>(INSTITUTES_PATH)
}

export async function getInstitute(instituteId: Uuid, client = getAdminApiClient()) {
  return client.get<InstituteDto>(`${INSTITUTES_PATH}/${requireUuid(instituteId, 'institute_id')}`)
}

export async function getInstituteSettings(instituteId: Uuid, client = getAdminApiClient()) {
  return client.get<InstituteSettingsDto>(`${INSTITUTES_PATH}/${requireUuid(instituteId, 'institute_id')}/settings`)
}

interface NewInstitute extends Pick<InstituteDto, 'code' | 'name' | 'kind'> {
  status?: InstituteStatus
  /** The service has defaults for `timezone` and `locale`. */
  timezone?: string
  locale?: string
}

/** Creates an institute, which only platform operators may do. */
export async function createInstitute(institute: NewInstitute, client = getAdminApiClient()) {
  const { code, name, kind, status, timezone, locale } = institute
  // Text of spaces alone counts as missing, and the error comes before any request is sent.
  if (!code.trim() || !name.trim()) throw new Error('code and name are required')
  // A blank timezone or locale becomes undefined, the same as one that was not given.
  const body = changedFields({
    code: code.trim(),
    name: name.trim(),
    kind,
    status,
    timezone: timezone?.trim() || undefined,
    locale: locale?.trim() || undefined,
  })
  // The code is trimmed exactly as in the body. With ' GV ' here and 'GV' in the body, the two
  // would not match.
  const recognise = { like: { code: code.trim() }, isUnique: true, checkExistingFirst: true, in: INSTITUTES_PATH }
  return client.post<InstituteDto>(INSTITUTES_PATH, body, { recognise })
}

export async function updateInstitute(
  instituteId: Uuid,
  { name, kind, status, code }: Partial<Pick<InstituteDto, 'name' | 'kind' | 'status' | 'code'>>,
  client = getAdminApiClient(),
) {
  const path = `${INSTITUTES_PATH}/${requireUuid(instituteId, 'institute_id')}`
  // Optional chaining leaves an omitted name or code undefined, where a plain trim would throw.
  const changes = changedFields({ name: name?.trim(), kind, status, code: code?.trim() })
  return client.patch<InstituteDto>(path, changes)
}

interface SettingsChanges {
  timezone?: string
  locale?: string
  /** Only the changed settings, because other screens change the others. */
  settings?: Record<string, unknown> & { profile?: Partial<InstituteProfile> }
}

export async function updateInstituteSettings(
  instituteId: Uuid,
  { timezone, locale, settings }: SettingsChanges,
  client = getAdminApiClient(),
) {
  const path = `${INSTITUTES_PATH}/${requireUuid(instituteId, 'institute_id')}/settings`
  const changes = changedFields({ timezone: timezone?.trim(), locale: locale?.trim(), settings })
  // The shorthand makes the function's name the key, so renaming the function also changes the
  // object that the client receives.
  return client.patch<InstituteSettingsDto>(path, changes, { complete: { withWholeSettings } })
}

/** Adds the service's current settings to the changed ones, because the service replaces the whole object. */
export async function withWholeSettings({ path, body }: Parameters<Completion>[0]): Promise<SettingsChanges> {
  const { settings: changed, ...others } = body as SettingsChanges
  // Without changed settings there is nothing to merge, so the extra read is skipped.
  if (!changed) return others
  // Reads from the same path that the update is sent to. If this read fails, the function rejects
  // and yields no partial body.
  const { settings } = await getServiceClient().get<InstituteSettingsDto>(path)
  // The merge is one level deep: stored { a: 1, b: { x: 1 } } with changed { b: { y: 2 } } gives {
  // a: 1, b: { y: 2 } }.
  if (!changed.profile) return { ...others, settings: { ...settings, ...changed } }
  // The profile is merged one level deeper, so changing only the phone keeps the stored name. A
  // list such as awards is still replaced as a whole.
  const profile = { ...(settings.profile as InstituteProfile | undefined), ...changed.profile }
  // The spread of the changed settings puts the partial profile in place, and withInstituteProfile
  // then overwrites it with the merged one.
  return { ...others, settings: withInstituteProfile({ ...settings, ...changed }, profile) }
}
