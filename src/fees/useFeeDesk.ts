import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { resolveWritesEnabled } from '../core/listState.ts'
import { useFeesSnapshot } from '../data/useFeesSnapshot.ts'
import { useListRows } from '../shell/kit/lists/listRows.ts'
import { useRecord } from '../shell/kit/useRecord.ts'
import { useWriteGuard } from '../shell/writeGuard.tsx'
import { useFeeYear } from './useFeeYear.ts'

/** Readers see every view without its buttons. */
export function useMayEditFees() {
  const institute = useInstituteContext()
  const { isReadOnly } = useWriteGuard()
  return resolveWritesEnabled(institute) && !isReadOnly
}

/** The fees of the chosen year in whatever state they are, and who pays them. */
export function useFeeDesk() {
  const { activeInstituteId } = useInstituteContext()
  const { years, year } = useFeeYear()
  const { fees, students, refetch } = useFeesSnapshot(activeInstituteId, year)
  return {
    years,
    year,
    fees: useRecord({ ...fees, isEnabled: true, refetch }),
    students: useListRows({ ...students, isPlaceholderData: false, refetch }),
  }
}
