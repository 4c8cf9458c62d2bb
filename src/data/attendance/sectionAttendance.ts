import type { QueryClient } from '@tanstack/react-query'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { type AdminQuery, adminQueryHook, instituteEnabled } from '../../core/query/useAdminQuery.ts'
import { type EnrollmentDto, loadEnrollmentsList } from '../academics/enrollments.ts'
import { type AdminListResult, loadMappedList, requireList } from '../loading.ts'
import { readStudents, type StudentListItem } from '../people/students.ts'
import { type AttendanceRegisterDto, listAttendanceRegisters } from './attendance.ts'

/** Loads the attendance registers of one section on one day, with their marks. */

async function loadSectionRegisters(
  instituteId: Uuid | null,
  sectionId: Uuid,
  attendanceDate: DateKey,
): Promise<AdminListResult<AttendanceRegisterDto>> {
  return loadMappedList(
    instituteId,
    (id) => listAttendanceRegisters({ instituteId: id, sectionId, attendanceDate }),
    (registers) =>
      requireList(registers, 'Attendance registers').map((register) => ({ ...register, marks: register.marks ?? [] })),
    'Failed to load attendance registers',
  )
}

// Never show the marks of one section under the name of another while loading.
const NOTHING_MEANWHILE = { placeholderData: undefined }

export const sectionRegistersQuery = (
  instituteId: Uuid | null,
  sectionId: Uuid,
  attendanceDate: DateKey,
): AdminQuery<AdminListResult<AttendanceRegisterDto>> => ({
  queryKey: adminQueryKeys.attendance(instituteId, 'section', sectionId, attendanceDate),
  queryFn: () => loadSectionRegisters(instituteId, sectionId, attendanceDate),
  enabled: instituteEnabled(instituteId, Boolean(sectionId && attendanceDate)),
  ...NOTHING_MEANWHILE,
})

/** The enrollments of a section. Includes students who have left, because a register may contain them. */
export const sectionRosterQuery = (
  instituteId: Uuid | null,
  sectionId: Uuid,
): AdminQuery<AdminListResult<EnrollmentDto>> => ({
  queryKey: adminQueryKeys.attendance(instituteId, 'roster', sectionId),
  queryFn: () => loadEnrollmentsList(instituteId, { sectionId }),
  enabled: instituteEnabled(instituteId, Boolean(sectionId)),
  ...NOTHING_MEANWHILE,
})

/** Students who are in a register of the section, but have since moved to another section. */
export const movedStudentsQuery = (
  instituteId: Uuid | null,
  studentIds: readonly Uuid[] = [],
): AdminQuery<StudentListItem[]> => ({
  queryKey: adminQueryKeys.attendance(instituteId, 'moved', ...studentIds),
  queryFn: () => readStudents(instituteId ?? '', studentIds),
  enabled: instituteEnabled(instituteId, studentIds.length > 0),
  ...NOTHING_MEANWHILE,
})

export const useMovedStudentsQuery = adminQueryHook(movedStudentsQuery)
export const useSectionRegistersQuery = adminQueryHook(sectionRegistersQuery)
export const useSectionRosterQuery = adminQueryHook(sectionRosterQuery)

/** Puts a saved register into the cache, so that it shows even if the next read fails. */
export function showRegister(cache: QueryClient, register: AttendanceRegisterDto): void {
  const { id, instituteId, sectionId, attendanceDate } = register
  const { queryKey } = sectionRegistersQuery(instituteId, sectionId, attendanceDate)
  cache.setQueryData<AdminListResult<AttendanceRegisterDto>>(queryKey, (known) => {
    if (!known) return known
    const isKnown = known.items.some((other) => other.id === id)
    const items = isKnown
      ? known.items.map((other) => (other.id === id ? register : other))
      : [...known.items, register]
    return { items, status: 'ready', errorMessage: null }
  })
}
