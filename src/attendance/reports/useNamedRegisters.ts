import { useCallback } from 'react'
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

/** Registers of one day, or of all days, with their section names. */
export function useNamedRegisters(instituteId: Uuid | null, { attendanceDate }: RegisterScope = {}, status = 'all') {
  const { data: catalogue, isPending } = useCatalogClassesQuery(instituteId)
  const named = useCallback(
    (registers: AttendanceRegisterItem[]): NamedRegister[] => {
      const sections = byId(catalogue?.sections ?? [])
      const classes = byId(catalogue?.classes ?? [])
      const nameOf = (id: Uuid) => {
        const section = sections.get(id)
        if (section) return sectionName(section, classes)
        return isPending ? '…' : fallbackEntityLabel(id, 'Section')
      }
      return registers
        .filter((register) => status === 'all' || register.status === status)
        .map((register) => ({ ...register, section: nameOf(register.sectionId) }))
    },
    [catalogue, isPending, status],
  )
  return useListRows(useAttendanceRegistersQuery(instituteId, { attendanceDate }), named)
}
