import { useEffect } from 'react'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { setAcademicYearLock } from '../core/readOnly.ts'
import { useAcademicYearsListQuery } from '../data/academicYears.ts'

/** Keeps the institute read-only for as long as none of its academic years is active. */
export function AcademicYearLockSync() {
  const { status, activeInstituteId } = useInstituteContext()
  const isReady = status === 'ready' && activeInstituteId !== null
  const { data, isError } = useAcademicYearsListQuery(activeInstituteId, isReady)

  useEffect(() => {
    // A failed read says nothing about the years, so the lock stays as it is.
    if (!isReady || isError || (data?.status !== 'ready' && data?.status !== 'empty')) return
    const active = data.items.find((year) => year.status === 'active')
    setAcademicYearLock({ locked: !active, yearLabel: active?.label })
  }, [isReady, isError, data])

  return null
}
