import type { QueryClient } from '@tanstack/react-query'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { refreshChanged } from '../../core/query/invalidate.ts'
import { nameOrCode } from '../entityLabel.ts'
import { isYearOver, listAcademicYears } from './academicYears.ts'

/**
 * Throws if the year is closed, after loading the new year's classes. The service itself still accepts new records in a
 * closed year. Forms call this through `useClosedYearRefusal`.
 */
export async function refuseClosedYear(
  cache: QueryClient,
  instituteId: Uuid,
  academicYearId: Uuid,
  advice = 'Check the class, then try again.',
): Promise<void> {
  // If the years can't be read, go on: the write reports the failure itself, or waits for the network.
  const years = await listAcademicYears({ instituteId }).catch(() => [])
  const year = years.find(({ id }) => id === academicYearId)
  if (!year || !isYearOver(year)) return
  await refreshChanged(cache, { instituteId, changes: ['academic-years', 'classes'] })
  const active = years.find(({ status }) => status === 'active')
  const next = active ? `${nameOrCode(active)} is the active year now. ` : ''
  throw new Error(`${nameOrCode(year)} has been closed. ${next}${advice}`)
}
