import { useMemo } from 'react'
import type { Uuid } from '../../../core/api/wireTypes.ts'
import { isSameText } from '../../../core/format/searchText.ts'
import { useCatalogYearsQuery } from '../../../data/academics/academicYears.ts'
import { type ClassRecords, classesOfYear, NO_CLASSES, useCatalogClassesQuery } from '../../../data/classes/classes.ts'
import { rollNoRefusal, type Seat } from '../../enrollments/roster.ts'
import { useSeats } from '../../enrollments/useSeats.ts'
import type { StudentImportRow } from '../../import/studentRows.ts'
import { resolveImportPlacement } from './placement.ts'

/** Returns a function that says, before the import, why a row's roll number is refused, or null. */
export function useRollNoRefusal(instituteId: Uuid) {
  const { data: years } = useCatalogYearsQuery(instituteId)
  const { data: catalogue = NO_CLASSES } = useCatalogClassesQuery(instituteId)
  const yearId = years?.find(({ status }) => status === 'active')?.id
  const seats = useSeats(instituteId, yearId)
  return useMemo(() => rollNoRefusals(classesOfYear(catalogue, yearId), seats), [catalogue, yearId, seats])
}

function rollNoRefusals(catalogue: ClassRecords, seats: readonly Seat[]) {
  const sectionIds = new Map<string, Uuid | undefined>()
  function sectionIdOf({ className, section }: StudentImportRow) {
    const key = `${className}::${section}`
    if (!sectionIds.has(key)) {
      sectionIds.set(key, resolveImportPlacement(catalogue, className, section || 'A')?.sectionId)
    }
    return sectionIds.get(key)
  }

  return (row: StudentImportRow): string | null => {
    const sectionId = row.rollNo && sectionIdOf(row)
    if (!sectionId) return null
    // A corrected file is uploaded whole, so a row's own student may already have the number.
    const name = `${row.firstName} ${row.surname}`
    const own = seats.find((seat) => seat.sectionId === sectionId && isSameText(seat.studentName, name))
    return rollNoRefusal(seats, { id: own?.id, sectionId, rollNo: row.rollNo })
  }
}
