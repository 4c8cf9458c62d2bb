import { getAdminApiClient } from '../../core/api/admin.ts'
import type { ClockTime, Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { clockLabel } from '../clockLabel.ts'
import { type AdminLoadResult, loadForInstitute } from '../loading.ts'
import { type OfInstitute, transportPath } from './transportQueries.ts'

/** Limits for the distance at which families are notified of a bus, in metres. */
export const MIN_NOTIFICATION_RADIUS_M = 20
export const MAX_NOTIFICATION_RADIUS_M = 5000
export const DEFAULT_STOP_NOTIFICATION_RADIUS_M = 100
export const DEFAULT_SCHOOL_NOTIFICATION_RADIUS_M = 100

/** Indexed by the service's weekday number. */
export const TRANSPORT_WEEKDAY_LABELS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'] as const
export type TransportWeekday = (typeof TRANSPORT_WEEKDAY_LABELS)[number]

export interface TransportSettingsDto {
  defaultNotificationRadiusM: number
  defaultPickupBufferMins: number
  /** 0 Sunday to 6 Saturday. */
  workingDays: number[]
  notificationsEnabled: boolean
  /** The driver app may remember signed-in drivers. */
  rememberEnabled: boolean
  defaultPickupTime: ClockTime
  schoolLocationLabel: string | null
  schoolLatitude: number | null
  schoolLongitude: number | null
  schoolNotificationRadiusM: number
}

export interface TransportSettings extends Omit<TransportSettingsDto, 'workingDays'> {
  workingDays: TransportWeekday[]
}

type RadiusCheck = { ok: true; meters: number } | { ok: false; error: string }

/** Checks a radius entered by the user. */
export function validateNotificationRadius(value: number | string | null | undefined): RadiusCheck {
  const refused = (error: string) => ({ ok: false, error }) as const
  if (value === null || value === undefined || value === '')
    return refused(`Radius is required (${MIN_NOTIFICATION_RADIUS_M}–${MAX_NOTIFICATION_RADIUS_M} m)`)
  const meters = Number(value)
  if (!Number.isFinite(meters)) return refused('Radius must be a number of meters')
  if (!Number.isInteger(meters)) return refused('Radius must be a whole number of meters')
  if (meters < MIN_NOTIFICATION_RADIUS_M || meters > MAX_NOTIFICATION_RADIUS_M)
    return refused(`Radius must be between ${MIN_NOTIFICATION_RADIUS_M} and ${MAX_NOTIFICATION_RADIUS_M} meters`)
  return { ok: true, meters }
}

async function getTransportSettings({ instituteId }: OfInstitute, client = getAdminApiClient()) {
  return client.get<TransportSettingsDto>(transportPath('settings', instituteId))
}

export function transportSettingsDtoToItem(settings: TransportSettingsDto): TransportSettings {
  return {
    defaultNotificationRadiusM: settings.defaultNotificationRadiusM || DEFAULT_STOP_NOTIFICATION_RADIUS_M,
    defaultPickupBufferMins: settings.defaultPickupBufferMins,
    workingDays: settings.workingDays.flatMap((day) => TRANSPORT_WEEKDAY_LABELS[day] ?? []),
    notificationsEnabled: settings.notificationsEnabled ?? true,
    rememberEnabled: settings.rememberEnabled ?? true,
    defaultPickupTime: clockLabel(settings.defaultPickupTime) || '07:30',
    schoolLocationLabel: settings.schoolLocationLabel ?? null,
    schoolLatitude: settings.schoolLatitude ?? null,
    schoolLongitude: settings.schoolLongitude ?? null,
    schoolNotificationRadiusM: settings.schoolNotificationRadiusM || DEFAULT_SCHOOL_NOTIFICATION_RADIUS_M,
  }
}

type TransportSettingsResult = AdminLoadResult<{ settings: TransportSettings }, { settings: null }>

export async function loadTransportSettings(instituteId: Uuid | null): Promise<TransportSettingsResult> {
  const load = async (id: Uuid) => ({
    settings: transportSettingsDtoToItem(await getTransportSettings({ instituteId: id })),
  })
  return loadForInstitute(instituteId, { settings: null }, load, 'Failed to load transport settings')
}

export const transportSettingsQuery = instituteQuery(
  (id) => adminQueryKeys.transport(id, 'settings'),
  loadTransportSettings,
)

export const useTransportSettingsQuery = adminQueryHook(transportSettingsQuery)
