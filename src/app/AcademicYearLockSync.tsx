import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef } from 'react'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { readChangedAgain } from '../core/query/invalidate.ts'
import { setAcademicYearLock } from '../core/readOnly.ts'
import { useAcademicYearsListQuery } from '../data/academicYears.ts'

/**
 * Keeps the institute read-only for as long as none of its academic years is active. When a colleague makes another one
 * active, classes and students of the old one leave the screens here too.
 */
export function AcademicYearLockSync() {
  const { status, activeInstituteId } = useInstituteContext()
  const isReady = status === 'ready' && activeInstituteId !== null
  const cache = useQueryClient()
  const seen = useRef<{ instituteId: string; yearId: string | undefined }>(null)
  const { data, isError } = useAcademicYearsListQuery(activeInstituteId, isReady)

  useEffect(() => {
    // A failed read says nothing about the years, so the lock stays as it is.
    if (!isReady || isError || (data?.status !== 'ready' && data?.status !== 'empty')) return
    const active = data.items.find((year) => year.status === 'active')
    setAcademicYearLock({ locked: !active, yearLabel: active?.label })
    const before = seen.current
    seen.current = { instituteId: activeInstituteId, yearId: active?.id }
    if (before?.instituteId === activeInstituteId && before.yearId !== active?.id)
      void readChangedAgain(cache, { instituteId: activeInstituteId, changes: ['students', 'classes'] })
  }, [isReady, isError, data, activeInstituteId, cache])

  return null
}
