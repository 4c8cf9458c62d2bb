import { UserPlus } from 'lucide-react'
import { useState } from 'react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { listViewOfQuery, resolveWritesEnabled } from '../../core/listState.ts'
import { useCatalogYearsQuery } from '../../data/academicYears.ts'
import { byId } from '../../data/byId.ts'
import { useCatalogClassesQuery } from '../../data/classes.ts'
import { type EnrollmentListItem, enrollmentDtosToListItems, useEnrollmentsListQuery } from '../../data/enrollments.ts'
import { AddressSearchInput } from '../../shell/AddressSearchInput.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { ChangingRows } from '../../shell/kit/ChangingRows.tsx'
import { ListPanel } from '../../shell/kit/ListPanel.tsx'
import { listStateText, listTexts } from '../../shell/kit/listStateText.ts'
import { PageToolbar } from '../../shell/kit/PageToolbar.tsx'
import { ToolbarMeta } from '../../shell/kit/ToolbarMeta.tsx'
import { ToolbarSpacer } from '../../shell/kit/ToolbarSpacer.tsx'
import { useWriteGuard } from '../../shell/writeGuard.tsx'
import { EditEnrollmentDialog } from './EditEnrollmentDialog.tsx'
import { EnrollDialog } from './EnrollDialog.tsx'
import { RosterFilters } from './RosterFilters.tsx'
import { RosterTable } from './RosterTable.tsx'
import { chooseYear, type RosterFilterValues, searchRoster, sectionChoices } from './roster.ts'

const NO_CATALOGUE = { classes: [], sections: [] }
const TEXTS = {
  ...listTexts('enrollments'),
  needsInstitute: 'Select an institute to manage enrollments.',
  forbidden: 'You do not have access to enrollments.',
  error: 'Failed to load enrollments.',
  empty: 'No enrollments match these filters.',
}
const FIRST_STEP = 'Enroll students into a class section to build rosters.'

const unlessAll = (value: string) => (value === 'all' ? undefined : value)

interface EnrollmentsPanelProps {
  filters: RosterFilterValues
  setFilters: (changes: Partial<RosterFilterValues>) => void
}

/** The rosters of one academic year, and the ways into and out of them. */
export function EnrollmentsPanel({ filters, setFilters }: EnrollmentsPanelProps) {
  const institute = useInstituteContext()
  const instituteId = institute.activeInstituteId
  const { guardWriteAction } = useWriteGuard()
  const [isEnrolling, setIsEnrolling] = useState(false)
  const [edited, setEdited] = useState<EnrollmentListItem | null>(null)

  const years = useCatalogYearsQuery(instituteId)
  const { data: catalogue = NO_CATALOGUE } = useCatalogClassesQuery(instituteId)
  const year = chooseYear(years.data ?? [], filters.academicYearId)
  // The address may know the year before the years are there.
  const yearId = years.data ? year?.id : filters.academicYearId || undefined
  const query = useEnrollmentsListQuery(
    instituteId,
    {
      academicYearId: yearId,
      classId: unlessAll(filters.classId),
      sectionId: unlessAll(filters.sectionId),
      status: unlessAll(filters.status),
    },
    // Without a year the answer would hold the rosters of all years.
    yearId !== undefined || !years.isPending,
  )

  const list = listViewOfQuery(institute, query)
  const lookups = { sectionsById: byId(catalogue.sections), classesById: byId(catalogue.classes) }
  const rows = searchRoster(enrollmentDtosToListItems(list.items, lookups), filters.q)
  const status = list.status === 'ready' && rows.length === 0 ? 'empty' : list.status
  const isCounted = !query.isPlaceholderData && (status === 'ready' || status === 'empty')
  const isWholeYear =
    [filters.classId, filters.sectionId, filters.status].every((value) => value === 'all') && !filters.q
  const canWrite = resolveWritesEnabled(true, institute)
  const sections = sectionChoices(catalogue, yearId, filters.classId)

  return (
    <Card>
      <CardHeader
        title="Section rosters"
        hint={
          isCounted ? (
            <>
              {rows.length} enrollments{year && <span> · {year.label}</span>}
            </>
          ) : (
            (listStateText(list, TEXTS) ?? TEXTS.loading)
          )
        }
        action={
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
      />
      <PageToolbar>
        <AddressSearchInput
          placeholder="Search student, roll, class…"
          value={filters.q}
          onSearch={(q) => setFilters({ q })}
        />
        <RosterFilters
          filters={filters}
          years={years.data ?? []}
          yearId={yearId}
          catalogue={catalogue}
          onChange={setFilters}
        />
        <ToolbarSpacer />
        <Badge>{canWrite ? 'Create / update' : 'Read-only'}</Badge>
        <ToolbarMeta>{isCounted ? rows.length : '…'} rows</ToolbarMeta>
      </PageToolbar>
      <ChangingRows isChanging={query.isPlaceholderData} label={TEXTS.loading}>
        <ListPanel
          list={{ ...list, status, items: rows }}
          things="enrollments"
          texts={TEXTS}
          empty={{ title: 'No enrollments found', hint: isWholeYear ? `${TEXTS.empty} ${FIRST_STEP}` : TEXTS.empty }}
          onRetry={() => void query.refetch()}
        >
          {(enrollments) => (
            <RosterTable
              rows={enrollments}
              onEdit={canWrite ? (enrollment) => guardWriteAction(() => setEdited(enrollment)) : undefined}
            />
          )}
        </ListPanel>
      </ChangingRows>
      {isEnrolling && instituteId && yearId && (
        <EnrollDialog
          instituteId={instituteId}
          academicYearId={yearId}
          sections={sections}
          sectionId={unlessAll(filters.sectionId) ?? sections[0]?.value ?? ''}
          onClose={() => setIsEnrolling(false)}
        />
      )}
      {edited && <EditEnrollmentDialog enrollment={edited} sections={sections} onClose={() => setEdited(null)} />}
    </Card>
  )
}
