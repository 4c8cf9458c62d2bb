import type { Uuid } from '../core/api/wireTypes.ts'
import { adminQueryKeys } from '../core/query/keys.ts'
import { type AdminQuery, adminQueryHook, instituteEnabled } from '../core/query/useAdminQuery.ts'
import { fallbackEntityLabel } from './entityLabel.ts'
import { type AdminLoadResult, loadForInstitute } from './loading.ts'
import { listStudents, type StudentListItem, studentDtosToListItems } from './students.ts'
import { listTransportEnrollments, type TransportEnrollmentDto } from './transportEnrollmentRecords.ts'
import { fetchTransportRouteItems, type TransportRouteItem } from './transportRoutes.ts'

export interface TransportEnrollmentItem {
  id: Uuid
  studentId: Uuid
  studentName: string
  studentClass: string
  classLabel: string | null
  sectionLabel: string | null
  routeName: string
  pickupStopName: string
  dropStopName: string
  status: TransportEnrollmentDto['status']
}

function stopLabel(stopId: Uuid | null, route: TransportRouteItem | undefined, unassigned: string) {
  if (!stopId) return unassigned
  return route?.setupStops.find(({ id }) => id === stopId)?.name ?? 'Assigned stop missing'
}

export function transportEnrollmentDtoToItem(
  enrollment: TransportEnrollmentDto,
  studentsById: ReadonlyMap<Uuid, StudentListItem>,
  routesById: ReadonlyMap<Uuid, TransportRouteItem>,
): TransportEnrollmentItem {
  const { id, studentId, routeId, pickupStopId, dropStopId, status } = enrollment
  const student = studentsById.get(studentId)
  const route = routesById.get(routeId)
  return {
    id,
    studentId,
    studentName: student?.name ?? (studentId ? fallbackEntityLabel(studentId, 'Student') : '—'),
    studentClass: student?.grade ?? '—',
    classLabel: student?.classLabel ?? null,
    sectionLabel: student?.sectionLabel ?? null,
    routeName: route?.name ?? (routeId ? fallbackEntityLabel(routeId, 'Route') : '—'),
    pickupStopName: stopLabel(pickupStopId, route, 'Stop not assigned'),
    dropStopName: stopLabel(dropStopId, route, 'Drop stop not assigned'),
    status,
  }
}

export function transportEnrollmentDtosToItems(
  enrollments: TransportEnrollmentDto[],
  studentsById: ReadonlyMap<Uuid, StudentListItem>,
  routes: TransportRouteItem[],
): TransportEnrollmentItem[] {
  if (!Array.isArray(enrollments)) throw new TypeError('Transport enrollments API response must be an array')
  const routesById = new Map(routes.map((route) => [route.id, route]))
  return enrollments.map((enrollment) => transportEnrollmentDtoToItem(enrollment, studentsById, routesById))
}

export type TransportEnrollmentsResult = AdminLoadResult<{ items: TransportEnrollmentItem[] }>

export async function loadTransportEnrollments(instituteId: Uuid | null): Promise<TransportEnrollmentsResult> {
  const nothing: { items: TransportEnrollmentItem[] } = { items: [] }
  const load = async (id: Uuid) => {
    const [enrollments, routes, students] = await Promise.all([
      listTransportEnrollments({ instituteId: id }),
      fetchTransportRouteItems(id),
      listStudents({ instituteId: id }),
    ])
    const studentsById = new Map(studentDtosToListItems(students).map((student) => [student.id, student]))
    const items = transportEnrollmentDtosToItems(enrollments, studentsById, routes)
    return items.length > 0 ? { items } : null
  }
  return loadForInstitute(instituteId, nothing, load, 'Failed to load transport enrollments')
}

export const transportEnrollmentsQuery = (
  instituteId: Uuid | null,
  enabled = true,
): AdminQuery<TransportEnrollmentsResult> => ({
  queryKey: adminQueryKeys.transport(instituteId, 'enrollments'),
  queryFn: () => loadTransportEnrollments(instituteId),
  enabled: instituteEnabled(instituteId, enabled),
})

export const useTransportEnrollmentsQuery = adminQueryHook(transportEnrollmentsQuery)
