import { useRef } from 'react'
import type { AcademicYearListItem } from '../../data/academics/academicYears.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { YearFigures } from './YearFigures.tsx'
import { RECORD_FILTERS, YearRecordsCard } from './YearRecordsCard.tsx'
import { YearsCard } from './YearsCard.tsx'

export const component = institutePage(RECORD_FILTERS, function AcademicYearsView({ setFilters, ...page }) {
  const toast = useToast()
  const records = useRef<HTMLDivElement>(null)

  function showRecords({ id, label }: AcademicYearListItem) {
    setFilters({ ...RECORD_FILTERS, academicYearId: id })
    toast(`Viewing records for ${label}`, 'success')
    // Scroll in the next frame: the closing menu returns the focus to its button, which would stop the scrolling.
    requestAnimationFrame(() => records.current?.scrollIntoView({ behavior: 'smooth' }))
  }

  return (
    <PageStack>
      <YearFigures />
      <YearsCard instituteId={page.instituteId} onShowRecords={showRecords} />
      <YearRecordsCard ref={records} {...page} setFilters={setFilters} />
    </PageStack>
  )
})
