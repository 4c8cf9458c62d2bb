import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { resolveWritesEnabled } from '../core/listState.ts'
import { useFeesSnapshot } from '../data/fees/useFeesSnapshot.ts'
import { useListRows } from '../shell/kit/lists/listRows.ts'
import { useRecord } from '../shell/kit/useRecord.ts'
import { useWriteGuard } from '../shell/writes/writeGuard.tsx'
import { useFeeYear } from './useFeeYear.ts'

/** Whether the user may change fees. Read-only users see every view, but without buttons. */
export function useMayEditFees() {
  const institute = useInstituteContext()
  const { isReadOnly } = useWriteGuard()
  return resolveWritesEnabled(institute) && !isReadOnly
}

/** The fees and students of the chosen year, with their loading states. */
export function useFeeDesk(studentsFirst: boolean) {
  const { activeInstituteId } = useInstituteContext()
  const { years, year } = useFeeYear()
  const { fees, payments, students, refetch } = useFeesSnapshot(activeInstituteId, year, studentsFirst)
  return {
    years,
    year,
    fees: useRecord({ ...fees, isEnabled: true, refetch }),
    payments,
    students: useListRows({ ...students, isPlaceholderData: false, refetch }),
  }
}
