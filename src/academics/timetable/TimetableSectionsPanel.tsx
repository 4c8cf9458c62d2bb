import { Link } from '@tanstack/react-router'
import { CalendarDays } from 'lucide-react'
import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { formatNumber } from '../../core/format/numbers.ts'
import { searchFor } from '../../core/format/searchText.ts'
import { useCatalogAssignmentsQuery } from '../../data/academics/teacherAssignments.ts'
import { summarizeTimetablePublish } from '../../data/academics/timetable.ts'
import { useTeacherDirectoryQuery } from '../../data/people/teachers.ts'
import { IconChip } from '../../shell/frame/IconChip.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { AddressSearchInput } from '../../shell/search/AddressSearchInput.tsx'
import { SearchResult } from '../../shell/search/SearchResult.tsx'
import { NoTimetable } from './NoTimetable.tsx'
import { countTeacherless, entryFacts, type SectionEntry, sectionEntries } from './sectionEntries.ts'
import { listScheduledSectionIds } from './storedSchedules.ts'
import { publishStatusLabel, publishStatusTone } from './timetableWords.ts'
import { useTimetableSections } from './useTimetableSections.ts'
import type { Timetables } from './useTimetableView.ts'

interface TimetableSectionsPanelProps extends Timetables {
  /** The search text. */
  q: string
  onSearch: (q: string) => void
  onCreate: () => void
}

const NO_COUNTS: ReadonlyMap<Uuid, number> = new Map()

/** Lists all timetables of the institute. */
export function TimetableSectionsPanel(props: TimetableSectionsPanelProps) {
  const { instituteId, bundle, writesEnabled, q, onSearch, onCreate } = props
  const sections = useTimetableSections(instituteId)
  const { data: assignments } = useCatalogAssignmentsQuery(instituteId)
  const { data: teachers } = useTeacherDirectoryQuery(instituteId)
  const teacherless = useMemo(
    () => (assignments && teachers ? countTeacherless(bundle.slots, assignments, teachers) : NO_COUNTS),
    [bundle, assignments, teachers],
  )
  const entries = sectionEntries(bundle.sections, listScheduledSectionIds(instituteId), sections, teacherless)
  const unstaffed = entries.filter((entry) => entry.teacherless > 0).length
  const isFound = searchFor(q)
  const found = entries.filter(({ title }) => isFound([title]))
  const { publishedCount, draftCount, totalSlots } = summarizeTimetablePublish(bundle.sections)
  return (
    <Card>
      <PageToolbar>
        <AddressSearchInput
          value={q}
          onSearch={onSearch}
          aria-label="Search class section"
          placeholder="Search class or section…"
        />
        <div className="tv-row">
          <Badge>{writesEnabled ? 'Create / assign / publish' : 'View only'}</Badge>
          <Badge>{publishedCount} published</Badge>
          <Badge tone={draftCount > 0 ? 'warning' : 'neutral'}>{draftCount} draft</Badge>
          <Badge>{formatNumber(totalSlots)} slots</Badge>
          {unstaffed > 0 && <Badge tone="danger">{counted(unstaffed, 'section')} without a teacher</Badge>}
        </div>
      </PageToolbar>
      <SearchResult items={found} />
      {found.length > 0 ? (
        <ul className="tv-timetables">
          {found.map((entry) => (
            <li key={entry.sectionId}>
              <TimetableCard entry={entry} />
            </li>
          ))}
        </ul>
      ) : entries.length > 0 ? (
        <EmptyState icon={<CalendarDays />} title="No matches" hint="Try another search." />
      ) : (
        <NoTimetable
          title="No timetables yet"
          hints={{
            writer: 'Select class and section, choose a template or custom timings, then assign subjects and publish.',
            reader: 'Timetables configured for this institute will appear here.',
          }}
          writesEnabled={writesEnabled}
          onCreate={onCreate}
        />
      )}
    </Card>
  )
}

function TimetableCard({ entry }: { entry: SectionEntry }) {
  return (
    <Link to="/timetable" search={{ id: entry.sectionId }} state={{ fromList: true }} className="tv-timetable-card">
      <IconChip icon={CalendarDays} variant="module" />
      <span className="tv-grow">
        <span className="tv-timetable-card__title">{entry.title}</span>
        <span
          className={`tv-timetable-card__facts ${entry.teacherless > 0 ? 'tv-timetable-card__facts--alarming' : ''}`}
        >
          {entryFacts(entry)}
        </span>
      </span>
      {/* Only drafts are coloured, so that they stand out among published timetables. */}
      <Badge tone={entry.publishStatus === 'published' ? 'neutral' : publishStatusTone(entry.publishStatus)}>
        {publishStatusLabel(entry.publishStatus)}
      </Badge>
    </Link>
  )
}
