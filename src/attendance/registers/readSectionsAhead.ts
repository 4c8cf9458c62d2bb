import type { QueryClient } from '@tanstack/react-query'
import { isOpenToRole } from '../../core/access/permissions.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { isDeviceOnline } from '../../core/online.ts'
import { type AdminQuery, fetchAdminQuery } from '../../core/query/useAdminQuery.ts'
import { scheduleIdleTask } from '../../core/timing/idleTask.ts'
import { isRecent } from '../../core/timing/recent.ts'
import { attendanceDaySlotsQuery } from '../../data/attendance/attendanceDay.ts'
import { sectionRegistersQuery, sectionRosterQuery } from '../../data/attendance/sectionAttendance.ts'
import type { ClassDto, SectionDto } from '../../data/classes/classes.ts'
import { approvedStudentLeaveQuery } from '../../data/leave.ts'
import { sectionProfilesQuery } from '../../data/people/students.ts'

interface Place {
  level: ClassDto
  section: SectionDto
}

/** Data no older than this is good enough for offline use. Online, opening a section refetches its data. */
const SAME_DAY_MS = 12 * 3_600_000

/**
 * Preloads what is needed to mark these sections, one after the other, because classrooms may have no connection.
 * Returns a function that stops the preloading.
 */
export function readSectionsAhead(cache: QueryClient, instituteId: Uuid, date: DateKey, places: readonly Place[]) {
  let isOver = false
  async function read<Result>(query: AdminQuery<Result>) {
    const { dataUpdatedAt = 0 } = cache.getQueryState(query.queryKey) ?? {}
    if (!isRecent(dataUpdatedAt, SAME_DAY_MS)) await fetchAdminQuery(cache, query, 0).catch(() => null)
  }

  async function readAll() {
    if (places.length > 0 && isOpenToRole('/leave')) await read(approvedStudentLeaveQuery(instituteId))
    for (const { level, section } of places) {
      if (isOver || !isDeviceOnline()) return
      await Promise.all([
        read(sectionRosterQuery(instituteId, section.id)),
        read(sectionProfilesQuery(instituteId, level, section)),
        read(sectionRegistersQuery(instituteId, section.id, date)),
        read(attendanceDaySlotsQuery(instituteId, level, section, date)),
      ])
    }
  }
  const cancel = scheduleIdleTask(() => void readAll())
  return () => {
    isOver = true
    cancel()
  }
}
