import { CloudAlert } from 'lucide-react'
import { useMemo } from 'react'
import { useApiAccess } from '../../core/access/permissions.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { byId } from '../../data/byId.ts'
import { NO_CLASSES, sectionName, useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { useClassOptions } from '../../data/classes/useClassOptions.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { UnsavedDayNotice } from '../UnsavedDayNotice.tsx'
import { useMarkingDay } from '../useMarkingDay.ts'
import { type AttendanceFilters, AttendanceFiltersBar } from './AttendanceFiltersBar.tsx'
import { classesWithOwnSections, takesRegisters, withInactiveSections } from './ownSections.ts'
import { draftOfSection } from './RegisterSheet.tsx'
import { SectionDay } from './SectionDay.tsx'
import { SectionsOfDay } from './SectionsOfDay.tsx'
import './registers.css'

interface TakeAttendanceViewProps {
  instituteId: Uuid | null
  filters: AttendanceFilters
  setFilters: (changes: Partial<AttendanceFilters>) => void
}

export function TakeAttendanceView({ instituteId, filters, setFilters }: TakeAttendanceViewProps) {
  const access = useApiAccess()
  const { classOptions, isLoaded, hasFailed, retry } = useClassOptions(instituteId)
  const { data: catalogue = NO_CLASSES } = useCatalogClassesQuery(instituteId)
  const draftStarts = catalogue.sections.map(({ id }) => draftOfSection(id, ''))
  const marking = useMarkingDay(filters.date, draftStarts)
  const { date } = marking
  const classes = useMemo(
    () => classesWithOwnSections(withInactiveSections(classOptions, catalogue.sections), access),
    [classOptions, catalogue, access],
  )
  const offered = filters.classId ? classes.filter(({ value }) => value === filters.classId) : classes
  // Search the sections of all years, because the reports link to earlier registers.
  const section = catalogue.sections.find(({ id }) => id === filters.sectionId)
  const level = catalogue.classes.find(({ id }) => id === section?.classId)

  function showMarks(draftStart: string) {
    const { id = '', classId = '' } = catalogue.sections[draftStarts.indexOf(draftStart)] ?? {}
    setFilters({ classId, sectionId: id, date: '', q: '' })
  }

  return (
    <div className="tv-stack">
      <AttendanceFiltersBar
        filters={filters}
        date={date}
        classes={classes}
        disabled={!isLoaded}
        onChange={setFilters}
      />
      <UnsavedDayNotice
        marking={marking}
        shownStart={section && draftOfSection(section.id, '')}
        onShowMarks={showMarks}
      />
      {instituteId && level && section ? (
        <SectionDay
          key={`${section.id} ${date}`}
          instituteId={instituteId}
          level={level}
          section={section}
          scope={sectionName(section, byId([level]))}
          date={date}
          search={filters.q}
          isOwn={takesRegisters(access)(level.name, section.name, section.code)}
        />
      ) : instituteId && (offered.some(({ sections }) => sections.length > 0) || (!isLoaded && !hasFailed)) ? (
        <SectionsOfDay key={date} instituteId={instituteId} date={date} classes={offered} search={filters.q} />
      ) : (
        <Card>
          <EmptyState
            icon={hasFailed ? <CloudAlert /> : undefined}
            title={hasFailed ? 'Failed to load classes.' : 'Select class and section'}
            hint={!hasFailed && 'Select a class and section to load enrolled students and attendance registers.'}
            action={
              hasFailed && (
                <Button type="button" onClick={retry}>
                  Try again
                </Button>
              )
            }
          />
        </Card>
      )}
    </div>
  )
}
