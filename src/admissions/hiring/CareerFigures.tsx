import type { Uuid } from '../../core/api/wireTypes.ts'
import { useCareersListQuery } from '../../data/admissions/careers.ts'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { KpiLink } from '../../shell/kit/KpiLink.tsx'
import { filterCareers } from './careerFilters.ts'

const FIGURES = [
  { stage: 'undecided', label: 'Not decided yet', footer: 'Still reviewing applicants' },
  { stage: 'to-hire', label: 'Approved — hire as teacher', footer: 'Ready in Admin' },
  { stage: 'waitlist', label: 'On waiting list', footer: 'Update in portal' },
]

/** The number of candidates by stage. Each figure links to its filtered list. */
export function CareerFigures({ instituteId }: { instituteId: Uuid | null }) {
  const { data, isError } = useCareersListQuery(instituteId)
  const applications = data?.items
  const count = (stage: string) => applications && filterCareers(applications, { q: '', stage }).length
  const tiles = [
    ...FIGURES,
    { stage: 'all', label: 'All applications', footer: `${count('rejected') ?? '…'} not selected` },
  ]
  if (isError && !data) return null
  return (
    <KpiGrid>
      {tiles.map(({ stage, ...tile }) => (
        <KpiLink
          key={stage}
          to="/careers"
          search={stage === 'all' ? {} : { stage }}
          replace
          resetScroll={false}
          value={count(stage)}
          {...tile}
        />
      ))}
    </KpiGrid>
  )
}
