import { useCallback, useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import {
  type AttendanceRegisterItem,
  type RegisterScope,
  useAttendanceRegistersQuery,
} from '../../data/attendance/attendance.ts'
import { byId } from '../../data/byId.ts'
import { sectionName, useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { fallbackEntityLabel } from '../../data/entityLabel.ts'
import { useListRows } from '../../shell/kit/lists/listRows.ts'

export interface NamedRegister extends AttendanceRegisterItem {
  /** "Class 10 · Sec A" */
  section: string
}

/** Returns a function that names a section: "Class 10 · Sec A", or "…" while the classes are loading. */
export function useSectionNames(instituteId: Uuid | null) {
  const { data: catalogue, isPending } = useCatalogClassesQuery(instituteId)
  return useMemo(() => {
    const sections = byId(catalogue?.sections ?? [])
    const classes = byId(catalogue?.classes ?? [])
    return (id: Uuid) => {
      const section = sections.get(id)
      if (section) return sectionName(section, classes)
      return isPending ? '…' : fallbackEntityLabel(id, 'Section')
    }
  }, [catalogue, isPending])
}

/** Registers of one day, or of all days, with their section names. */
export function useNamedRegisters(instituteId: Uuid | null, { attendanceDate }: RegisterScope = {}) {
  const nameOf = useSectionNames(instituteId)
  const named = useCallback(
    (registers: AttendanceRegisterItem[]): NamedRegister[] =>
      registers.map((register) => ({ ...register, section: nameOf(register.sectionId) })),
    [nameOf],
  )
  return useListRows(useAttendanceRegistersQuery(instituteId, { attendanceDate }), named)
}
