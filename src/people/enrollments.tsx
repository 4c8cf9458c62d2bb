import { UserPlus } from 'lucide-react'
import { useCallback, useState } from 'react'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { resolveWritesEnabled } from '../core/listState.ts'
import { MODULE_LABELS } from '../core/pageLabels.ts'
import type { EnrollmentListItem } from '../data/enrollments.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { ModuleHero } from '../shell/frame/ModuleHero.tsx'
import { Button } from '../shell/kit/Button.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { CardHeader } from '../shell/kit/CardHeader.tsx'
import { type AddressFilters, unlessAll, useAddressFilters } from '../shell/useAddressFilters.ts'
import { useWriteGuard } from '../shell/writeGuard.tsx'
import { EditEnrollmentDialog } from './enrollments/EditEnrollmentDialog.tsx'
import { EnrollDialog } from './enrollments/EnrollDialog.tsx'
import { RosterList } from './enrollments/RosterList.tsx'
import { RosterToolbar } from './enrollments/RosterToolbar.tsx'
import { isFiltered, ROSTER_FILTERS, type RosterPageFilters } from './enrollments/rosterFilters.ts'
import { useRoster } from './enrollments/useRoster.ts'

function EnrollmentsPage() {
  const { activeInstituteId } = useInstituteContext()
  const address = useAddressFilters(ROSTER_FILTERS)
  // Another institute starts afresh, with no dialog left open over its rows.
  return <Rosters key={activeInstituteId} {...address} />
}

function Rosters({ filters, setFilters }: AddressFilters<RosterPageFilters>) {
  const institute = useInstituteContext()
  const { guardWriteAction } = useWriteGuard()
  const [isEnrolling, setIsEnrolling] = useState(false)
  const [edited, setEdited] = useState<EnrollmentListItem | null>(null)
  const canWrite = resolveWritesEnabled(institute)
  const instituteId = canWrite ? institute.activeInstituteId : null
  const roster = useRoster(filters)
  const edit = useCallback(
    (enrollment: EnrollmentListItem) => guardWriteAction(() => setEdited(enrollment)),
    [guardWriteAction],
  )
  const { year, yearId, sections } = roster

  return (
    <AppShell
      title={MODULE_LABELS.enrollments}
      actions={
        canWrite && (
          <Button
            type="button"
            variant="primary"
            disabled={!yearId}
            onClick={() => guardWriteAction(() => setIsEnrolling(true))}
          >
            <UserPlus aria-hidden="true" /> Enroll student
          </Button>
        )
      }
    >
      <ModuleHero
        eyebrow="Academics"
        title={MODULE_LABELS.enrollments}
        subtitle="Section rosters · enroll / transfer / status"
      />
      <Card>
        <CardHeader title="Section rosters" hint={`${roster.countText} enrollments${year ? ` · ${year.label}` : ''}`} />
        <RosterToolbar filters={filters} onFilter={setFilters} roster={roster} canWrite={canWrite} />
        <RosterList
          roster={roster}
          onEdit={canWrite ? edit : undefined}
          emptyHint={
            isFiltered(filters)
              ? 'No enrollments match these filters.'
              : 'Enroll students into a class section to build rosters.'
          }
        />
      </Card>
      {instituteId && yearId && isEnrolling && (
        <EnrollDialog
          instituteId={instituteId}
          academicYearId={yearId}
          sections={sections}
          sectionId={unlessAll(filters.sectionId) ?? sections[0]?.value ?? ''}
          onClose={() => setIsEnrolling(false)}
        />
      )}
      {edited && <EditEnrollmentDialog enrollment={edited} sections={sections} onClose={() => setEdited(null)} />}
    </AppShell>
  )
}

export { EnrollmentsPage as component }
