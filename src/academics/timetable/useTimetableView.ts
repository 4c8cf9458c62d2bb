import type { Uuid } from '../../core/api/wireTypes.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { type TimetableBundle, useTimetableReadQuery } from '../../data/academics/timetable.ts'
import { useListRows } from '../../shell/kit/lists/listRows.ts'

const NO_SLOTS: TimetableBundle = { slots: [], sections: [] }

/** The timetables of one institute. */
export interface Timetables {
  instituteId: Uuid
  bundle: TimetableBundle
  /** False while the institute is loading: cached timetables are then read-only. */
  writesEnabled: boolean
}

export function useTimetableView(instituteId: Uuid | null) {
  const { activeInstituteId } = useInstituteContext()
  const { data, error, isPlaceholderData, refetch } = useTimetableReadQuery(activeInstituteId, instituteId !== null)
  // Without slots the page still has to offer creating the first timetable.
  const bundle = data?.status === 'empty' ? NO_SLOTS : data?.bundle
  const result = data && { ...data, ...(bundle && { status: 'ready' as const }), items: bundle ? [bundle] : [] }
  const state = useListRows({ data: result, error, isPlaceholderData, refetch })
  const [shown] = state.items
  const timetables: Timetables | null =
    shown && activeInstituteId
      ? { instituteId: activeInstituteId, bundle: shown, writesEnabled: instituteId !== null }
      : null
  return { state, timetables }
}
