import type { Uuid } from '../../core/api/wireTypes.ts'
import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import { counted } from '../../core/format/counted.ts'
import type { AttendanceOwner } from '../../data/attendance/attendanceConfig.ts'
import { useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { useClassOptions } from '../../data/classes/useClassOptions.ts'

const NAMED_SECTIONS = 5

/** Says which sections of the active year have no class teacher. Null if all have one, or while they are loading. */
function useMissingClassTeachers(instituteId: Uuid): string | null {
  const { classOptions, isLoaded } = useClassOptions(instituteId)
  const { data } = useCatalogClassesQuery(instituteId)
  if (!isLoaded || !data) return null
  const led = new Set(data.sections.filter(({ classTeacherId }) => classTeacherId).map(({ id }) => id))
  const sections = classOptions.flatMap((level) => level.sections.map((section) => ({ level, section })))
  const missing = sections.filter(({ section }) => !led.has(section.value))
  // Both numbers are 0 in a new school without any sections.
  if (missing.length === sections.length) return 'No section has a class teacher yet, so no one could mark attendance.'
  if (missing.length === 0) return null
  const names = missing
    .slice(0, NAMED_SECTIONS)
    .map(({ level, section }) => classSectionLabel(level.label, section.label))
  const others = missing.length - names.length
  const list = names.join(', ') + (others > 0 ? ` and ${others} more` : '')
  return `No one could mark attendance for ${counted(missing.length, 'section')} without a class teacher: ${list}.`
}

/** The default for who takes attendance. In a new school, sections may have no class teachers yet. */
export const useProposedOwner = (instituteId: Uuid): AttendanceOwner =>
  useMissingClassTeachers(instituteId) ? 'attendance_incharge' : 'class_teacher'

/** Warns when new rules would stop the office from marking attendance. */
export function AttendanceOwnerNotice({ instituteId, owner }: { instituteId: Uuid; owner: AttendanceOwner }) {
  const missing = useMissingClassTeachers(instituteId)
  if (owner === 'attendance_incharge') return null
  return (
    <p role="status" className="tv-status-strip tv-status-strip--warning">
      From this day on, teachers take this attendance in the Harbelle app. The office can no longer mark it.
      {owner === 'class_teacher' &&
        missing &&
        ` ${missing} Assign class teachers first, or choose Attendance Coordinator.`}
    </p>
  )
}
