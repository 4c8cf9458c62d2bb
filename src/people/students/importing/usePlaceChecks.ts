import { useMemo } from 'react'
import type { Uuid } from '../../../core/api/wireTypes.ts'
import { isSameText } from '../../../core/format/searchText.ts'
import { useCatalogYearsQuery } from '../../../data/academics/academicYears.ts'
import { type ClassRecords, classesOfYear, NO_CLASSES, useCatalogClassesQuery } from '../../../data/classes/classes.ts'
import { rollNoRefusal, type Seat } from '../../enrollments/roster.ts'
import { useSeats } from '../../enrollments/useSeats.ts'
import type { StudentImportRow } from '../../import/studentRows.ts'
import { newPlace, resolveImportPlacement } from './placement.ts'

/** What can be said before the import about the classes, sections and roll numbers of its rows. */
export function usePlaceChecks(instituteId: Uuid) {
  const { data: years } = useCatalogYearsQuery(instituteId)
  const { data: catalogue = NO_CLASSES } = useCatalogClassesQuery(instituteId)
  const yearId = years?.find(({ status }) => status === 'active')?.id
  const seats = useSeats(instituteId, yearId)
  return useMemo(() => {
    const current = classesOfYear(catalogue, yearId)
    return {
      /** The year that the rows are checked against. */
      yearId,
      rollNoRefusal: rollNoRefusals(current, seats),
      newPlace: ({ className, section }: StudentImportRow) =>
        yearId && className.trim() ? newPlace(current, className, section) : null,
    }
  }, [catalogue, yearId, seats])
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
