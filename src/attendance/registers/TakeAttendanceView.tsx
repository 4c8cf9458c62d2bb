import { useQueryClient } from '@tanstack/react-query'
import { CloudAlert } from 'lucide-react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { toUtcDateKey } from '../../core/format/dates.ts'
import { prefetchAdminQuery } from '../../core/query/useAdminQuery.ts'
import { attendanceDaySlotsQuery } from '../../data/attendanceDay.ts'
import { byId } from '../../data/byId.ts'
import { sectionName, useCatalogClassesQuery } from '../../data/classes.ts'
import { sectionRegistersQuery, sectionRosterQuery } from '../../data/sectionAttendance.ts'
import { sectionProfilesQuery } from '../../data/students.ts'
import { useClassOptions } from '../../data/useClassOptions.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { type AttendanceFilters, AttendanceFiltersBar } from './AttendanceFiltersBar.tsx'
import { SectionDay } from './SectionDay.tsx'
import { SectionsOfDay } from './SectionsOfDay.tsx'
import './registers.css'

interface TakeAttendanceViewProps {
  instituteId: Uuid | null
  filters: AttendanceFilters
  setFilters: (changes: Partial<AttendanceFilters>) => void
}

export function TakeAttendanceView({ instituteId, filters, setFilters }: TakeAttendanceViewProps) {
  const cache = useQueryClient()
  const { classOptions, isLoaded, hasFailed, retry } = useClassOptions(instituteId)
  const { data: catalogue } = useCatalogClassesQuery(instituteId)
  const date = filters.date || toUtcDateKey()
  const offered = filters.classId ? classOptions.filter(({ value }) => value === filters.classId) : classOptions
  // Of any year: the reports lead to earlier registers too.
  const section = catalogue?.sections.find(({ id }) => id === filters.sectionId)
  const level = catalogue?.classes.find(({ id }) => id === section?.classId)

  function change(changes: Partial<AttendanceFilters>) {
    setFilters(changes)
    // The next room may be out of reach of the network.
    const next = classOptions.find(({ value }) => value === changes.classId)
    for (const { value } of next?.sections ?? []) {
      const nextSection = catalogue?.sections.find(({ id }) => id === value)
      const nextLevel = catalogue?.classes.find(({ id }) => id === nextSection?.classId)
      prefetchAdminQuery(cache, sectionRosterQuery(instituteId, value))
      prefetchAdminQuery(cache, sectionProfilesQuery(instituteId, nextLevel, nextSection))
      prefetchAdminQuery(cache, sectionRegistersQuery(instituteId, value, date))
      prefetchAdminQuery(cache, attendanceDaySlotsQuery(instituteId, nextLevel, nextSection, date))
    }
  }

  return (
    <div className="tv-stack">
      <AttendanceFiltersBar
        filters={filters}
        date={date}
        classes={classOptions}
        disabled={!isLoaded}
        onChange={change}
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
        />
      ) : instituteId && (offered.some(({ sections }) => sections.length > 0) || (!isLoaded && !hasFailed)) ? (
        <SectionsOfDay key={date} instituteId={instituteId} date={date} classes={offered} />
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
