import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { isAdminApiPayload } from '../../core/offline/items.ts'
import { isFields, recordFields } from '../../core/offline/waitingFields.ts'
import { type TimetableSlotDto, type TimetableSlotItem, timetableSlotDtosToItems } from '../../data/timetable.ts'
import { useOfflineSnapshot } from '../../shell/offline/OfflineSyncProvider.tsx'

/** New periods of a section that are on this device only. Their ids are those of the waiting changes. */
export function useWaitingPeriods(sectionId: Uuid): TimetableSlotItem[] {
  const { items } = useOfflineSnapshot('admin')
  return useMemo(() => {
    const records = items.flatMap(({ id, payload }) => {
      if (!isAdminApiPayload(payload) || payload.method !== 'POST' || payload.path !== '/api/v1/timetable') return []
      const record = isFields(payload.body) ? recordFields(payload.body) : {}
      return record.sectionId === sectionId ? [{ ...(record as unknown as TimetableSlotDto), id }] : []
    })
    return timetableSlotDtosToItems(records, [], [])
  }, [items, sectionId])
}
