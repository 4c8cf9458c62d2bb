/*
 * Works out in which slots a section's attendance is taken on one day. The configuration versions
 * are read first, and the one in force decides what follows. Period-wise rules need a second round
 * of reads, which loadPeriods makes and joins, while the other methods use fixed slots. Errors are
 * not caught along the way but left to loadForInstitute, and the query at the end wraps the whole
 * for the cache.
 */
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { type AdminQuery, adminQueryHook, instituteEnabled } from '../../core/query/useAdminQuery.ts'
import { listSubjects } from '../academics/subjects.ts'
import { listTimetableAssignments } from '../academics/teacherAssignments.ts'
import { listTimetable } from '../academics/timetable.ts'
import { byId } from '../byId.ts'
import type { ClassDto, SectionDto } from '../classes/classes.ts'
import { nameOrCode } from '../entityLabel.ts'
import { type AdminLoadResult, loadForInstitute, rowsOrEmpty } from '../loading.ts'
import { type AttendanceConfigDto, getAttendanceConfig } from './attendanceConfig.ts'
import {
  type AttendancePeriod,
  type AttendanceRegisterSlot,
  afternoonAttendanceSlot,
  attendanceSlotForMethod,
  buildPeriodAttendanceSlots,
  resolveAttendanceConfigVersion,
} from './attendanceSlots.ts'

/**
 * The code is matched against the rules, and the academic year selects the timetable.
 */
type AttendanceClass = Pick<ClassDto, 'id' | 'code' | 'academicYearId'>
type AttendanceSection = Pick<SectionDto, 'id' | 'code'>

/**
 * Gives each timetable slot the name of its subject. Slots of other weekdays and drafts are still
 * included here; buildPeriodAttendanceSlots removes them.
 */
async function loadPeriods(
  instituteId: Uuid,
  { academicYearId }: AttendanceClass,
  { id: sectionId }: AttendanceSection,
): Promise<AttendancePeriod[]> {
  // The reads do not depend on each other, so they run together. If the timetable or the
  // assignments cannot be read, the whole call rejects. Subjects supply nothing but names.
  const [slots, assignments, subjects] = await Promise.all([
    listTimetable({ instituteId, academicYearId, sectionId }),
    listTimetableAssignments({ instituteId, sectionId }),
    rowsOrEmpty(listSubjects({ instituteId })),
  ])
  const assignmentsById = byId(assignments)
  const subjectsById = byId(subjects)
  return slots.map((slot) => {
    // A slot leads to its subject through its teacher assignment. If no name is found, the slot
    // stays with a general label. Dropping it would shift the numbers of the later periods, which
    // are counted by position.
    const subjectId = assignmentsById.get(slot.teacherAssignmentId)?.subjectId ?? ''
    return { ...slot, subjectLabel: nameOrCode(subjectsById.get(subjectId)) || 'Subject' }
  })
}

interface AttendanceDaySlots {
  /** The version of the rules that applies to the section on this day, or null if there is none. */
  config: AttendanceConfigDto | null
  /**
   * Empty without rules, and also when period-wise rules meet a day without active periods.
   */
  slots: AttendanceRegisterSlot[]
}

/**
 * The slots in which a section's attendance is taken on a day, and the rules in force. A failed read returns an error,
 * not an empty day.
 */
export async function resolveAttendanceDaySlots(
  instituteId: Uuid | null,
  level: AttendanceClass,
  section: AttendanceSection,
  attendanceDate: DateKey,
): Promise<AdminLoadResult<AttendanceDaySlots>> {
  const nothing: AttendanceDaySlots = { config: null, slots: [] }
  const load = async (id: Uuid): Promise<AttendanceDaySlots> => {
    const configs = await getAttendanceConfig({ instituteId: id })
    const place = { attendanceDate, classCode: level.code, sectionCode: section.code }
    const config = resolveAttendanceConfigVersion({ configs, ...place })
    // Without rules there is nothing to mark, so the timetable is not read.
    if (!config) return nothing
    if (config.method === 'period_wise') {
      return { config, slots: buildPeriodAttendanceSlots(await loadPeriods(id, level, section), attendanceDate) }
    }
    // Daily rules give the full-day slot, and each of the two morning methods has its own. Only
    // "morning_afternoon" adds a second slot, so it returns Morning and then Afternoon.
    const first = attendanceSlotForMethod(config.method)
    return { config, slots: config.method === 'morning_afternoon' ? [first, afternoonAttendanceSlot] : [first] }
  }
  return loadForInstitute(instituteId, nothing, load, 'Failed to load attendance slots')
}

/** Disabled until the class and the section are known. */
export const attendanceDaySlotsQuery = (
  instituteId: Uuid | null,
  level: AttendanceClass | undefined,
  section: AttendanceSection | undefined,
  attendanceDate: DateKey,
): AdminQuery<AdminLoadResult<AttendanceDaySlots>> => ({
  queryKey: adminQueryKeys.attendance(instituteId, 'slots', section?.id ?? null, attendanceDate),
  // The assertions rely on `enabled` below, which keeps the query from running by itself until
  // both values exist.
  queryFn: () => resolveAttendanceDaySlots(instituteId, level!, section!, attendanceDate),
  enabled: instituteEnabled(instituteId, Boolean(level && section && attendanceDate)),
  // Do not show the previous section's slots while loading, because its rules may differ.
  placeholderData: undefined,
})

export const useAttendanceDaySlotsQuery = adminQueryHook(attendanceDaySlotsQuery)
