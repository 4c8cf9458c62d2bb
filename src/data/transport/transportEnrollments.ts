import type { Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { type ById, byId } from '../byId.ts'
import { fallbackEntityLabel } from '../entityLabel.ts'
import { type AdminListResult, loadMappedList, requireList } from '../loading.ts'
import { loadStudentsDirectory, type StudentListItem, studentDtosToListItems } from '../people/students.ts'
import { readKnown } from '../readKnown.ts'
import {
  type ApprovalStatus,
  listTransportEnrollments,
  type TransportEnrollmentDto,
} from './transportEnrollmentRecords.ts'
import { type TransportRouteItem, transportRoutesQuery } from './transportRoutes.ts'

export interface TransportEnrollmentItem {
  id: Uuid
  studentId: Uuid
  studentName: string
  studentClass: string
  classLabel: string | null
  sectionLabel: string | null
  routeId: Uuid
  routeName: string
  pickupStopName: string
  dropStopName: string
  status: TransportEnrollmentDto['status']
  approvalStatus: ApprovalStatus
}

function stopLabel(stopId: Uuid | null, route: TransportRouteItem | undefined, unassigned: string) {
  if (!stopId) return unassigned
  return route?.setupStops.find(({ id }) => id === stopId)?.name ?? 'Assigned stop missing'
}

export function transportEnrollmentDtoToItem(
  enrollment: TransportEnrollmentDto,
  studentsById: ById<StudentListItem>,
  routesById: ById<TransportRouteItem>,
): TransportEnrollmentItem {
  const { id, studentId, routeId, pickupStopId, dropStopId, status, approvalStatus } = enrollment
  const student = studentsById.get(studentId)
  const route = routesById.get(routeId)
  return {
    id,
    studentId,
    studentName: student?.name ?? (studentId ? fallbackEntityLabel(studentId, 'Student') : '—'),
    studentClass: student?.grade ?? '—',
    classLabel: student?.classLabel ?? null,
    sectionLabel: student?.sectionLabel ?? null,
    routeId,
    routeName: route?.name ?? (routeId ? fallbackEntityLabel(routeId, 'Route') : '—'),
    pickupStopName: stopLabel(pickupStopId, route, 'Stop not assigned'),
    dropStopName: stopLabel(dropStopId, route, 'Drop stop not assigned'),
    status,
    approvalStatus,
  }
}

function transportEnrollmentDtosToItems(
  enrollments: TransportEnrollmentDto[],
  studentsById: ById<StudentListItem>,
  routesById: ById<TransportRouteItem>,
): TransportEnrollmentItem[] {
  requireList(enrollments, 'Transport enrollments')
  return enrollments.map((enrollment) => transportEnrollmentDtoToItem(enrollment, studentsById, routesById))
}

export async function loadTransportEnrollments(
  instituteId: Uuid | null,
): Promise<AdminListResult<TransportEnrollmentItem>> {
  return loadMappedList(
    instituteId,
    (id) => Promise.all([listWithRoutes(id), loadStudentsDirectory(id)]),
    ([[enrollments, routes], students]) =>
      transportEnrollmentDtosToItems(enrollments, byId(studentDtosToListItems(students)), byId(routes)),
    'Failed to load transport enrollments',
  )
}

/** Reads the routes last: a screen that shows them as well has requested them by then, and both share the response. */
async function listWithRoutes(instituteId: Uuid) {
  const enrollments = await listTransportEnrollments({ instituteId })
  const { items: routes } = await readKnown(transportRoutesQuery(instituteId))
  return [enrollments, routes] as const
}

export const transportEnrollmentsQuery = instituteQuery(
  (id) => adminQueryKeys.transport(id, 'enrollments'),
  loadTransportEnrollments,
)

export const useTransportEnrollmentsQuery = adminQueryHook(transportEnrollmentsQuery)
