import { UserPlus } from 'lucide-react'
import { useCallback, useState } from 'react'
import { counted } from '../core/format/counted.ts'
import { formatShortDate } from '../core/format/dates.ts'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { type EnrollmentListItem, enrollmentStatusLabel } from '../data/academics/enrollments.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { Badge } from '../shell/kit/Badge.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { CardHeader } from '../shell/kit/CardHeader.tsx'
import { DataList } from '../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../shell/kit/lists/DataTable.tsx'
import { unlessAll } from '../shell/search/useAddressFilters.ts'
import { WriteButton } from '../shell/writes/WriteButton.tsx'
import { EditEnrollmentDialog } from './enrollments/EditEnrollmentDialog.tsx'
import { EnrollDialog } from './enrollments/EnrollDialog.tsx'
import { RosterToolbar } from './enrollments/RosterToolbar.tsx'
import { enrollmentStatusTone } from './enrollments/roster.ts'
import { isFiltered, ROSTER_FILTERS } from './enrollments/rosterFilters.ts'
import { useRoster } from './enrollments/useRoster.ts'
import type { WithProfile } from './students/otherStatus.ts'
import './enrollments/enrollments.css'

const TEXTS = {
  needsInstitute: 'Select an institute to manage enrollments.',
  forbidden: 'You do not have access to enrollments.',
  error: 'Failed to load enrollments.',
}

const columns: DataColumn<WithProfile<EnrollmentListItem>>[] = [
  { head: 'Roll', cell: (row) => row.rollNo, mono: true, width: '8%', phone: 'line' },
  {
    head: 'Student',
    cell: ({ studentName, profile }) => (
      <span className="tv-person-name__name" title={profile && `${studentName} · ${profile}`}>
        {studentName}
        {profile && <span className="tv-muted tv-text-small"> · {profile}</span>}
      </span>
    ),
    phone: 'title',
  },
  { head: 'Class', cell: (row) => row.classLabel, width: '12%' },
  { head: 'Section', cell: (row) => row.sectionLabel, width: '10.5%' },
  {
    head: 'Status',
    cell: ({ status }) => <Badge tone={enrollmentStatusTone(status)}>{enrollmentStatusLabel(status)}</Badge>,
    width: '18.5%',
    phone: 'badge',
  },
  { head: 'Enrolled', cell: (row) => formatShortDate(row.enrolledOn), width: '14.5%' },
]

export const component = institutePage(ROSTER_FILTERS, function EnrollmentsPage({ instituteId, filters, setFilters }) {
  const [isEnrolling, setIsEnrolling] = useState(false)
  const [edited, setEdited] = useState<EnrollmentListItem | null>(null)
  const roster = useRoster(instituteId, filters)
  const { list, year, yearId, sections } = roster

  const chosenSection = unlessAll(filters.sectionId)
    ? sections.find(({ value }) => value === filters.sectionId)
    : sections[0]

  const editButton = useCallback(
    (row: EnrollmentListItem) => (
      <WriteButton size="sm" aria-label={`Edit ${row.studentName}`} onClick={() => setEdited(row)}>
        Edit
      </WriteButton>
    ),
    [],
  )

  return (
    <AppShell
      eyebrow="Academics"
      title={MODULE_LABELS.enrollments}
      subtitle="Section rosters · enroll / transfer / status"
      actions={
        instituteId && (
          <WriteButton variant="primary" disabled={!yearId} onClick={() => setIsEnrolling(true)}>
            <UserPlus aria-hidden="true" /> Enroll student
          </WriteButton>
        )
      }
    >
      <Card className="tv-roster">
        <CardHeader
          title="Section rosters"
          hint={`${counted(list.countText, 'enrollment')}${year ? ` · ${year.label}` : ''}`}
        />
        <RosterToolbar instituteId={instituteId} filters={filters} onFilter={setFilters} roster={roster} />
        <DataList
          list={list}
          things="enrollments"
          texts={TEXTS}
          columns={columns}
          rowHeight={48}
          cardHeight={88}
          actions={editButton}
          empty={{
            hint: isFiltered(filters)
              ? 'No enrollments match these filters.'
              : 'Enroll students into a class section to build rosters.',
          }}
        />
      </Card>
      {instituteId && yearId && isEnrolling && (
        <EnrollDialog
          instituteId={instituteId}
          academicYearId={yearId}
          sections={sections}
          sectionId={chosenSection?.value ?? ''}
          onClose={() => setIsEnrolling(false)}
        />
      )}
      {edited && <EditEnrollmentDialog enrollment={edited} sections={sections} onClose={() => setEdited(null)} />}
    </AppShell>
  )
})
