import type { Uuid } from '../../core/api/wireTypes.ts'
import type { AttendanceOwner } from '../../data/attendance/attendanceConfig.ts'
import { useCatalogClassesQuery } from '../../data/classes/classes.ts'

/** True while the classes are loading. */
function useHasClassTeachers(instituteId: Uuid): boolean {
  const { data } = useCatalogClassesQuery(instituteId)
  return data?.sections.some(({ classTeacherId }) => classTeacherId) ?? true
}

/** The default for who takes attendance. A new school has no class teachers yet. */
export const useProposedOwner = (instituteId: Uuid): AttendanceOwner =>
  useHasClassTeachers(instituteId) ? 'class_teacher' : 'attendance_incharge'

/** Warns when new rules would stop the office from marking attendance. */
export function AttendanceOwnerNotice({ instituteId, owner }: { instituteId: Uuid; owner: AttendanceOwner }) {
  const hasClassTeachers = useHasClassTeachers(instituteId)
  if (owner === 'attendance_incharge') return null
  return (
    <p role="status" className="tv-status-strip tv-status-strip--warning">
      {owner === 'class_teacher' && !hasClassTeachers
        ? 'No section has a class teacher yet, so no one could mark attendance. Assign class teachers first, or choose Attendance Coordinator.'
        : 'From this day on, teachers take this attendance in the Harbelle app. The office can no longer mark it.'}
    </p>
  )
}
