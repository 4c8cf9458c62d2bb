import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef } from 'react'
import { readPlatformReadOnlyState, setAcademicYearLock } from '../core/access/readOnly.ts'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { readChangedAgain } from '../core/query/invalidate.ts'
import { useAcademicYearsListQuery } from '../data/academics/academicYears.ts'
import { useWindowEvents } from '../shell/useWindowEvents.ts'

/**
 * Locks the pages that need an active academic year while the institute has none. When a colleague activates another
 * year, classes and students load again, so that those of the old year disappear.
 */
export function AcademicYearLockSync() {
  const { status, activeInstituteId } = useInstituteContext()
  const isReady = status === 'ready' && activeInstituteId !== null
  const cache = useQueryClient()
  const seen = useRef<{ instituteId: string; yearId: string | undefined }>(null)
  const { data, isError } = useAcademicYearsListQuery(activeInstituteId, isReady)
  // After a failed read the years are unknown, so the lock stays as it is.
  const isKnown = isReady && !isError && (data?.status === 'ready' || data?.status === 'empty')
  const active = isKnown ? data.items.find((year) => year.status === 'active') : undefined
  const yearId = active?.id
  const yearLabel = active?.label

  useEffect(() => {
    if (!isKnown) return
    setAcademicYearLock({ locked: !yearId, yearLabel, instituteId: activeInstituteId })
    const before = seen.current
    seen.current = { instituteId: activeInstituteId, yearId }
    if (before?.instituteId === activeInstituteId && before.yearId !== yearId)
      void readChangedAgain(cache, { instituteId: activeInstituteId, changes: ['students', 'classes'] })
  }, [isKnown, yearId, yearLabel, activeInstituteId, cache])

  useWindowEvents(['focus'], () => {
    const isOfAnother = readPlatformReadOnlyState().instituteId !== activeInstituteId
    if (isKnown && isOfAnother) setAcademicYearLock({ locked: !yearId, yearLabel, instituteId: activeInstituteId })
  })

  return null
}
