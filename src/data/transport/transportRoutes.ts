import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { ActiveStatus, IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminCacheKey, cachedAdminFetch } from '../../core/query/memoryCache.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { type AdminListResult, loadMappedList, requireList } from '../loading.ts'
import {
  type ApprovalStatus,
  isRiding,
  listTransportEnrollments,
  type TransportEnrollmentDto,
} from './transportEnrollmentRecords.ts'
import { type OfInstitute, transportPath } from './transportQueries.ts'

export interface TransportRouteDto {
  id: Uuid
  instituteId: Uuid
  name: string
  vehicleId: Uuid | null
  driverId: Uuid | null
  status: ActiveStatus
  configStatus: 'not_configured' | 'configured' | 'locked'
  approvalStatus: ApprovalStatus
  /** Who has locked the route. Screens show this text as it is, without looking up a name. */
  lockedByUserId: string | null
  lockedAt: IsoTime | null
  setupFinishedAt: IsoTime | null
}

export interface TransportStopDto {
  id: Uuid
  instituteId: Uuid
  routeId: Uuid
  name: string
  /** "parking" is the bus park, never shown as a stop. */
  kind: 'stop' | 'parking'
  locationLabel: string
  latitude: number
  longitude: number
  /** From 1. */
  routeOrder: number
  /** In metres; null for the institute's default. */
  notificationRadiusM: number | null
  approvalStatus: ApprovalStatus
  createdAt: IsoTime
}

export interface TransportStopItem {
  id: Uuid
  name: string
  locationLabel: string
  /** Latitude and longitude are null until the place is known. */
  latitude: number | null
  longitude: number | null
  timestampCreated: IsoTime
  /** Always a dash, because the service does not say who created a stop. */
  createdByName: '—'
  /** The students who are picked up at the stop. */
  studentIds: Uuid[]
  routeOrder: number
  notificationRadiusM: number | null
  approvalStatus: ApprovalStatus
}

export interface TransportRouteItem {
  id: Uuid
  name: string
  vehicleId: Uuid | null
  driverId: Uuid | null
  stopIds: Uuid[]
  status: ActiveStatus
  configStatus: TransportRouteDto['configStatus']
  /** In driving order. */
  setupStops: TransportStopItem[]
  lockedBy: string | null
  lockedAt: IsoTime | null
  setupFinishedAt: IsoTime | null
}

export async function listTransportRoutes({ instituteId }: OfInstitute, client = getAdminApiClient()) {
  return client.get<TransportRouteDto[]>(transportPath('routes', instituteId))
}

async function listTransportStops({ routeId }: { routeId: Uuid }, client = getAdminApiClient()) {
  const route_id = requireUuid(routeId, 'route_id')
  return client.get<TransportStopDto[]>(withQuery('/api/v1/transport/stops', { route_id }))
}

function transportStopDtoToItem(stop: TransportStopDto, studentIds: Uuid[] = []): TransportStopItem {
  return {
    id: stop.id,
    name: stop.name?.trim() || 'Stop',
    locationLabel: stop.locationLabel ?? '',
    latitude: stop.latitude ?? null,
    longitude: stop.longitude ?? null,
    timestampCreated: stop.createdAt ?? '',
    createdByName: '—',
    studentIds,
    routeOrder: stop.routeOrder,
    notificationRadiusM: stop.notificationRadiusM,
    approvalStatus: stop.approvalStatus,
  }
}

/** Older bus parks can be recognised only by their name. */
const isBusPark = ({ kind, name }: TransportStopDto) => kind === 'parking' || name?.trim().toLowerCase() === 'bus park'

function transportStopDtosToItems(
  stops: TransportStopDto[],
  enrollments: TransportEnrollmentDto[] = [],
): TransportStopItem[] {
  requireList(stops, 'Transport stops')
  const riders = enrollments.filter(isRiding)
  return stops
    .filter((stop) => !isBusPark(stop))
    .map((stop) => {
      const pickedUp = riders.filter(({ pickupStopId }) => pickupStopId === stop.id)
      return transportStopDtoToItem(
        // Stops without an order come last.
        { ...stop, routeOrder: stop.routeOrder ?? stops.length },
        pickedUp.map(({ studentId }) => studentId),
      )
    })
    .sort((a, b) => a.routeOrder - b.routeOrder)
}

export function transportRouteDtoToItem(
  route: TransportRouteDto,
  stops: TransportStopDto[],
  enrollments: TransportEnrollmentDto[] = [],
): TransportRouteItem {
  const setupStops = transportStopDtosToItems(
    stops,
    enrollments.filter(({ routeId }) => routeId === route.id),
  )
  return {
    id: route.id,
    name: route.name?.trim() || 'Route',
    vehicleId: route.vehicleId,
    driverId: route.driverId,
    stopIds: setupStops.map(({ id }) => id),
    status: route.status,
    configStatus: route.configStatus ?? 'not_configured',
    setupStops,
    lockedBy: route.lockedByUserId,
    lockedAt: route.lockedAt,
    setupFinishedAt: route.setupFinishedAt,
  }
}

/** Routes and enrollments are usually loaded at the same time, so both share the running requests for the stops. */
async function fetchTransportRouteItems(instituteId: Uuid): Promise<TransportRouteItem[]> {
  const whileUnderWay = { ttlMs: -1, softTtlMs: -1 }
  return cachedAdminFetch(adminCacheKey('transport', instituteId), () => readRouteItems(instituteId), whileUnderWay)
}

async function readRouteItems(instituteId: Uuid): Promise<TransportRouteItem[]> {
  const [routes, enrollments] = await Promise.all([
    listTransportRoutes({ instituteId }),
    listTransportEnrollments({ instituteId }),
  ])
  requireList(routes, 'Transport routes')
  return Promise.all(
    routes.map(async (route) =>
      transportRouteDtoToItem(route, await listTransportStops({ routeId: route.id }), enrollments),
    ),
  )
}

export async function loadTransportRoutes(instituteId: Uuid | null): Promise<AdminListResult<TransportRouteItem>> {
  return loadMappedList(instituteId, fetchTransportRouteItems, (routes) => routes, 'Failed to load transport routes')
}

export const transportRoutesQuery = instituteQuery((id) => adminQueryKeys.transport(id, 'routes'), loadTransportRoutes)
export const useTransportRoutesQuery = adminQueryHook(transportRoutesQuery)
