import { useQueryClient } from '@tanstack/react-query'
import { useNavigate } from '@tanstack/react-router'
import { useCallback, useEffect, useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { searchFor } from '../../core/format/searchText.ts'
import { wordLabel } from '../../core/format/words.ts'
import { useDrafts } from '../../core/storage/drafts.ts'
import { useEnrollmentsListQuery } from '../../data/academics/enrollments.ts'
import { useTimetableReadQuery } from '../../data/academics/timetable.ts'
import { useAttendanceRegistersQuery } from '../../data/attendance/attendance.ts'
import { periodsOn } from '../../data/attendance/attendanceSlots.ts'
import { useCatalogClassesQuery } from '../../data/classes/classes.ts'
import type { ClassOption } from '../../data/classes/classOptions.ts'
import { Badge, type BadgeTone } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { type DataColumn, DataTable } from '../../shell/kit/lists/DataTable.tsx'
import { ListSkeleton } from '../../shell/kit/lists/ListSkeleton.tsx'
import { SearchResult } from '../../shell/search/SearchResult.tsx'
import { draftOfSection } from './RegisterSheet.tsx'
import { readSectionsAhead } from './readSectionsAhead.ts'
import { type SectionOfDay, sectionsOfDay } from './sectionsOfDay.ts'

const TONES: Record<NonNullable<SectionOfDay['state']>, BadgeTone> = {
  submitted: 'success',
  'submitted so far': 'warning',
  draft: 'warning',
  'not marked': 'neutral',
}

type Row = SectionOfDay & { hasDraft: boolean }

const columns: DataColumn<Row>[] = [
  { head: 'Section', cell: ({ name }) => <strong>{name}</strong>, width: '34%' },
  { head: 'Present', cell: ({ register }) => register?.presentCount ?? '—', align: 'right' },
  { head: 'Absent', cell: ({ register }) => register?.absentCount ?? '—', align: 'right' },
  { head: 'Leave', cell: ({ register }) => register?.leaveCount ?? '—', align: 'right' },
  {
    head: 'Status',
    cell: ({ state, hasDraft }) => {
      if (hasDraft) return <Badge tone="warning">Not saved</Badge>
      return state ? <Badge tone={TONES[state]}>{wordLabel(state)}</Badge> : '—'
    },
    width: '10rem',
    phone: 'badge',
  },
]

interface SectionsOfDayProps {
  instituteId: Uuid
  date: DateKey
  /** Empty while loading. */
  classes: readonly ClassOption[]
  search: string
}

/** Lists the sections with the state of their registers. Selecting one opens it for marking. */
export function SectionsOfDay({ instituteId, date, classes, search }: SectionsOfDayProps) {
  const navigate = useNavigate()
  const { data, isError, refetch } = useAttendanceRegistersQuery(instituteId, { attendanceDate: date })
  const roster = useEnrollmentsListQuery(instituteId, { status: 'active' })
  const isByPeriod = data?.items.some(({ method }) => method === 'period_wise')
  const timetable = useTimetableReadQuery(instituteId, isByPeriod ?? false)
  const isLoading = classes.length === 0 || !(data || isError) || roster.isLoading || timetable.isLoading
  const slots = timetable.data?.bundle?.slots
  const drafts = useDrafts()
  const sections = useMemo(() => {
    const periods = slots && periodsOn(date, slots)
    return sectionsOfDay(classes, { registers: data?.items, roster: roster.data?.items, periods }).map(
      (section): Row => {
        const draft = draftOfSection(section.id, date)
        return { ...section, hasDraft: Object.keys(drafts).some((name) => name.startsWith(draft)) }
      },
    )
  }, [classes, data, roster.data, slots, date, drafts])
  const { data: catalogue } = useCatalogClassesQuery(instituteId)
  const cache = useQueryClient()
  useEffect(() => {
    if (!data || !catalogue) return
    const open = sections.filter(({ state }) => state !== 'submitted')
    const places = open.flatMap(({ id }) => {
      const section = catalogue.sections.find((one) => one.id === id)
      const level = catalogue.classes.find((one) => one.id === section?.classId)
      return section && level ? [{ section, level }] : []
    })
    return readSectionsAhead(cache, instituteId, date, places)
  }, [cache, instituteId, date, data, catalogue, sections])
  const shown = useMemo(() => {
    const isFound = searchFor(search)
    return sections.filter(({ name }) => isFound([name]))
  }, [sections, search])
  const submitted = sections.filter(({ state }) => state === 'submitted').length
  const open = useCallback(
    ({ id: sectionId, classId }: SectionOfDay) =>
      // Do not ask about unsaved marks, because they are kept. Clear the search, or it would filter the students.
      void navigate({
        to: '.',
        search: (address) => ({ ...address, classId, sectionId, q: undefined }),
        ignoreBlocker: true,
      }),
    [navigate],
  )
  return (
    <Card>
      <CardHeader
        title="Select class and section"
        hint={
          data && !isLoading && sections.length > 0
            ? `${submitted} of ${counted(sections.length, 'section')} submitted`
            : isError
              ? 'Failed to load attendance registers.'
              : isLoading && '…'
        }
        action={
          isError &&
          !data && (
            <Button type="button" onClick={() => void refetch()}>
              Try again
            </Button>
          )
        }
      />
      <SearchResult items={shown} countText={isLoading ? '…' : undefined} />
      {/* Unfinished sections come first, so the list waits until the state of each is known. */}
      {isLoading ? (
        <ListSkeleton label="Loading classes…" rowHeight={40} cardHeight={88} />
      ) : sections.length === 0 ? (
        <EmptyState title="No enrollments" hint="Enroll students before marking attendance." />
      ) : shown.length === 0 ? (
        <p className="tv-card-body tv-muted">
          No section matches “{search.trim()}”. To search for students, choose a section first.
        </p>
      ) : (
        <DataTable label="Sections" rows={shown} columns={columns} onOpen={open} rowHeight={40} cardHeight={88} />
      )}
    </Card>
  )
}
