import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAdmissionsOpeningsQuery } from '../../data/admissions/admissionPrograms.ts'
import { readPortalOpenings } from '../../data/device/portalOpenings.ts'
import { offeredSeats } from './seats.ts'

export function useOfferedSeats(instituteId: Uuid | null) {
  const openings = useAdmissionsOpeningsQuery(instituteId).data?.items
  return useMemo(() => {
    const isOwn = (opening: { instituteId?: string }) => !opening.instituteId || opening.instituteId === instituteId
    return offeredSeats(openings ?? [], readPortalOpenings().filter(isOwn))
  }, [openings, instituteId])
}
