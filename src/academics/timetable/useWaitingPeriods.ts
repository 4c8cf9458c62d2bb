import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import {
  type TimetableSlotDto,
  type TimetableSlotItem,
  timetableSlotDtosToItems,
} from '../../data/academics/timetable.ts'
import { useWaitingWrites } from '../../shell/offline/useWaitingWrites.ts'

/** New periods of a section that wait in the offline queue. Their ids are those of the queued changes. */
export function useWaitingPeriods(sectionId: Uuid): TimetableSlotItem[] {
  const waiting = useWaitingWrites<TimetableSlotDto>(
    ({ method, path, fields }) => method === 'POST' && path === '/api/v1/timetable' && fields.sectionId === sectionId,
  )
  return useMemo(() => {
    const slots = waiting.map(({ id, fields }) => ({ ...(fields as TimetableSlotDto), id }))
    return timetableSlotDtosToItems(slots, [], [])
  }, [waiting])
}
