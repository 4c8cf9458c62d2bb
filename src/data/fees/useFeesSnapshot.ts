import type { Uuid } from '../../core/api/wireTypes.ts'
import type { QueryOutcome } from '../../core/query/result.ts'
import { rememberLast } from '../../core/storage/rememberLast.ts'
import { type ClassDto, useCatalogClassesQuery } from '../classes/classes.ts'
import { type FeeClassIds, feeClassIds, feeClassLabel } from './feeClassLabels.ts'
import { useFeePaymentsQuery } from './feePayments.ts'
import { useFeeRecordsQuery } from './feeRecords.ts'
import { amountsOfOtherClasses, buildFeeSnapshot, type FeeSnapshot } from './feeSnapshot.ts'
import type { FeeStudentRow } from './feeStudents.ts'
import type { FeePaymentDto } from './fees.ts'
import { type FeeYear, useFeeStudents } from './useFeeStudents.ts'

export interface Fees extends FeeClassIds {
  status: 'ready'
  snapshot: FeeSnapshot
  planId: Uuid
  /** Amounts entered before the year had classes: class label → category id → amount. */
  earlierAmounts: FeeSnapshot['classDefaults']
  /** False while the payments are loading. What students have paid and owe is then unknown. */
  arePaymentsKnown: boolean
}

interface NoFees {
  status: 'empty' | 'needs_institute'
  errorMessage: string | null
}

/** A year without classes of its own uses those of all years. */
function feeClassesOf(classes: ClassDto[], academicYearId: Uuid | undefined) {
  const isOfYear = (level: ClassDto) => level.academicYearId === academicYearId
  const ofYear = classes.filter(isOfYear)
  if (ofYear.length === 0) return { classLabels: classes.map(feeClassLabel), otherClasses: [] }
  const others = classes.filter((level) => !isOfYear(level))
  return { classLabels: ofYear.map(feeClassLabel), otherClasses: others.map(feeClassLabel) }
}

const joinFees = rememberLast(
  (
    fees: ReturnType<typeof useFeeRecordsQuery>['data'],
    classes: ClassDto[] | undefined,
    academicYearId: Uuid | undefined,
    students: FeeStudentRow[] | undefined,
    payments: FeePaymentDto[] | undefined,
  ): Fees | NoFees | undefined => {
    if (!fees || fees.status !== 'ready') return fees as NoFees | undefined
    if (!classes) return undefined
    const { classLabels, otherClasses } = feeClassesOf(classes, academicYearId)
    const { records } = fees
    return {
      status: 'ready',
      snapshot: buildFeeSnapshot(records, { classLabels, otherClasses, students, payments }),
      planId: records.plan.id,
      arePaymentsKnown: payments !== undefined,
      earlierAmounts: amountsOfOtherClasses(records, otherClasses),
      ...feeClassIds(classLabels),
    }
  },
)

/**
 * The fees of a year, joined with students, classes and payments from their own queries. With `studentsFirst`, the
 * payments only load after the students, because the two together fill a slow line for a minute.
 */
export function useFeesSnapshot(instituteId: Uuid | null, year: FeeYear | undefined, studentsFirst = false) {
  const academicYearId = year?.id
  const fees = useFeeRecordsQuery(instituteId, academicYearId)
  const catalogue = useCatalogClassesQuery(instituteId)
  const students = useFeeStudents(instituteId, year)
  const payments = useFeePaymentsQuery(
    instituteId,
    fees.data?.records?.plan.id,
    !studentsFirst || students.data !== undefined,
  )
  const classes = catalogue.data?.classes

  const data = joinFees(fees.data, classes, academicYearId, students.data?.items, payments.data)

  const failed = [fees, catalogue].find(({ data: answer, error }) => answer === undefined && error)
  return {
    fees: { data, error: failed?.error ?? null } satisfies QueryOutcome<Fees | NoFees>,
    /** May still be loading when the fees are ready. */
    students,
    payments,
    refetch: () => {
      for (const query of [fees, catalogue, payments]) if (query.isError) void query.refetch()
      students.refetch()
    },
  }
}
