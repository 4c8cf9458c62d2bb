import { useCallback, useMemo, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { type CareerListItem, useCareersListQuery, waitsForHiring } from '../../data/admissions/careers.ts'
import { PersonName } from '../../people/PersonName.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CascadingFiltersMenu } from '../../shell/kit/filters/CascadingFiltersMenu.tsx'
import { listFilters } from '../../shell/kit/filters/filterGroups.ts'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ToolbarMeta } from '../../shell/kit/filters/ToolbarMeta.tsx'
import { ToolbarSpacer } from '../../shell/kit/filters/ToolbarSpacer.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { PageButtonLink } from '../../shell/links/PageLink.tsx'
import { AddressSearchInput } from '../../shell/search/AddressSearchInput.tsx'
import type { AddressFilters } from '../../shell/search/useAddressFilters.ts'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { PortalButton } from '../portal/PortalButton.tsx'
import { ConvertToTeacherDialog } from './ConvertToTeacherDialog.tsx'
import { CAREER_GROUP_OPTIONS, type CareerFilters, filterCareers } from './careerFilters.ts'
import { CAREER_STAGE_OPTIONS, careerStageBadge } from './careerWords.tsx'

const columns: DataColumn<CareerListItem>[] = [
  { head: 'Candidate', cell: ({ id, name }) => <PersonName personId={id} name={name} /> },
  { head: 'Job', cell: ({ role }) => role, width: '24%', phone: 'plain' },
  { head: 'Applied', cell: ({ applied }) => applied, width: '8rem', phone: 'plain' },
  { head: 'Stage', cell: careerStageBadge, width: '9rem', phone: 'badge' },
]

const STAGE_OPTIONS = [...CAREER_STAGE_OPTIONS, ...CAREER_GROUP_OPTIONS]

/** Without `onHire`, the rows have no button for hiring. */
const candidateColumns = (onHire: ((application: CareerListItem) => void) | null): DataColumn<CareerListItem>[] => [
  ...columns,
  {
    head: 'Next step',
    buttons: true,
    cell: (application) => {
      if (application.convertedTeacherId) {
        return (
          <PageButtonLink to="/teachers" search={{ q: application.name }} size="sm" variant="ghost">
            Open teacher
          </PageButtonLink>
        )
      }
      if (!onHire || !waitsForHiring(application)) return null
      return (
        <WriteButton size="sm" onClick={() => onHire(application)}>
          Convert to teacher
        </WriteButton>
      )
    },
    align: 'right',
    width: '12rem',
    phone: 'plain',
  },
]

interface CandidatesCardProps extends Pick<AddressFilters<CareerFilters>, 'filters' | 'setFilters'> {
  instituteId: Uuid | null
}

export function CandidatesCard({ instituteId, filters, setFilters }: CandidatesCardProps) {
  const { q, stage } = filters
  const shown = useCallback((rows: CareerListItem[]) => filterCareers(rows, { q, stage }), [q, stage])
  const query = useCareersListQuery(instituteId)
  const list = useListRows(query, shown)
  const [hiring, setHiring] = useState<CareerListItem | null>(null)
  const mayHire = instituteId !== null
  const shownColumns = useMemo(() => candidateColumns(mayHire ? setHiring : null), [mayHire])

  function empty() {
    if (query.data?.items.length === 0) return { title: 'No career applications found for this institute.' }
    if (stage !== 'to-hire' || q) return { title: 'No applications match your filters.' }
    return {
      title: 'No approved applicants waiting to be hired as teachers.',
      hint: 'Approve an application in the Careers portal, then return here to create their teacher record.',
      action: (
        <PortalButton portal="careers" destination="applicants">
          Review applicants
        </PortalButton>
      ),
    }
  }

  return (
    <Card>
      <PageToolbar>
        <AddressSearchInput
          placeholder="Search candidate, job…"
          value={q}
          onSearch={(text) => setFilters({ q: text })}
        />
        <CascadingFiltersMenu
          groups={[listFilters(filters, setFilters)('stage', 'Stage', 'All stages', STAGE_OPTIONS)]}
        />
        <ToolbarSpacer />
        <ToolbarMeta>{counted(list.countText, 'result')}</ToolbarMeta>
      </PageToolbar>
      <DataList list={list} things="career applications" columns={shownColumns} rowHeight={48} empty={empty()} />
      {instituteId && hiring && (
        <ConvertToTeacherDialog instituteId={instituteId} application={hiring} onClose={() => setHiring(null)} />
      )}
    </Card>
  )
}
