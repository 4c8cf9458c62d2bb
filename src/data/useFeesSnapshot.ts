/*
 * Joins three queries, fee records, class catalogue and student list, into one fee snapshot for a
 * year. The records decide the status, the classes give the labels, and the student rows are
 * looked up by id while the snapshot is built. Fees need the first two queries only, so a page can
 * show them while students are still loading or have failed.
 */
import { useMemo } from 'react'
import type { Uuid } from '../core/api/wireTypes.ts'
import type { QueryOutcome } from '../core/query/result.ts'
import { type ClassDto, useCatalogClassesQuery } from './classes.ts'
import { type FeeClassIds, feeClassIds, feeClassLabel } from './feeClassLabels.ts'
import { useFeeRecordsQuery } from './feeRecords.ts'
import { buildFeeSnapshot, type FeeSnapshot } from './feeSnapshot.ts'
import { toFeeStudentRows } from './feeStudents.ts'
import { useStudentsListQuery } from './students.ts'

export interface Fees extends FeeClassIds {
  status: 'ready'
  snapshot: FeeSnapshot
  planId: Uuid
}

interface NoFees {
  status: 'empty' | 'needs_institute'
  errorMessage: string | null
}

/** A year that has none yet takes those of all years. */
function classesOfYear(classes: ClassDto[], academicYearId: Uuid | undefined) {
  // With no year given, this matches only classes that carry no year themselves; if there are
  // none, the full list is used.
  const ofYear = classes.filter((schoolClass) => schoolClass.academicYearId === academicYearId)
  return ofYear.length > 0 ? ofYear : classes
}

/**
 * The fees of a year, joined from what other pages have read already. So a payment reads the fees again, and neither
 * students nor classes.
 */
export function useFeesSnapshot(instituteId: Uuid | null, academicYearId: Uuid | undefined) {
  const fees = useFeeRecordsQuery(instituteId, academicYearId)
  const catalogue = useCatalogClassesQuery(instituteId)
  const students = useStudentsListQuery(instituteId)
  const classes = catalogue.data?.classes
  // Memoised so that the rows keep their identity between renders; a new object each time would
  // rebuild the snapshot below.
  const studentRows = useMemo(
    () => students.data && { status: students.data.status, items: toFeeStudentRows(students.data.items) },
    [students.data],
  )

  const data = useMemo((): Fees | NoFees | undefined => {
    // Passes on loading (undefined) and the statuses without fees, so below this line the records
    // exist.
    if (!fees.data || fees.data.status !== 'ready') return fees.data as NoFees | undefined
    if (!classes) return undefined
    const classLabels = classesOfYear(classes, academicYearId).map(feeClassLabel)
    const { records } = fees.data
    // Without student rows this is an empty map, not an error, and the snapshot is built again
    // when they arrive.
    const studentsById = new Map(studentRows?.items.map((student) => [student.id, student]))
    const snapshot = buildFeeSnapshot(records, { classLabels, students: studentsById })
    return { status: 'ready', snapshot, planId: records.plan.id, ...feeClassIds(classLabels) }
  }, [fees.data, classes, academicYearId, studentRows])

  // An error counts only while its query has no data, so a failed reload does not displace figures
  // already read. If both failed, that of the fees is reported.
  const failed = [fees, catalogue].find(({ data: answer, error }) => answer === undefined && error)
  return {
    fees: { data, error: failed?.error ?? null } satisfies QueryOutcome<Fees | NoFees>,
    /** They arrive later than the fees. */
    students: { data: studentRows, error: students.error },
    // Repeats just the queries in error; those that succeeded are not read again.
    refetch: () => [fees, catalogue, students].forEach((query) => query.isError && void query.refetch()),
  }
}
