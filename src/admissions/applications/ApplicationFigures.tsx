import type { Uuid } from '../../core/api/wireTypes.ts'
import { type AdmissionListItem, useAdmissionsListQuery } from '../../data/admissions/admissions.ts'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { KpiLink } from '../../shell/kit/KpiLink.tsx'
import { isInStage, TO_CONVERT } from './applicationFilters.ts'

const PIPELINE = ['review', 'verification', 'parent_confirmation', 'waitlisted']

const FIGURES = [
  { stage: 'review', label: 'Review', footer: 'In review queue' },
  { stage: 'verification', label: 'Verification', footer: 'Docs verification' },
  { stage: 'parent_confirmation', label: 'Parent confirmation', footer: 'Awaiting parent decision' },
  { stage: 'approved', label: 'Approved', footer: 'Ready for conversion' },
  { stage: 'rejected', label: 'Rejected', footer: 'Not selected' },
  { stage: 'withdrawn', label: 'Withdrawn', footer: 'Closed by lifecycle/action' },
  { stage: 'waitlisted', label: 'Waitlist', footer: 'Seat dependent' },
]

function figuresOf(applications: AdmissionListItem[] | undefined) {
  const count = (...stages: string[]) =>
    applications?.filter((application) => stages.some((stage) => isInStage(application, stage))).length
  const [approved, waiting] = [count('approved'), count(TO_CONVERT)]
  return [
    {
      stage: 'all',
      label: 'Total applications',
      value: applications?.length,
      footer: `${count(...PIPELINE) ?? '…'} active pipeline`,
    },
    ...FIGURES.map((figure) => ({ ...figure, value: count(figure.stage) })),
    {
      stage: TO_CONVERT,
      label: 'Pending conversion',
      // Converted applicants still count as approved, but not as pending.
      value: waiting === approved ? approved : `${waiting} of ${approved}`,
      footer: `${waiting ?? '…'} approved not yet converted`,
    },
  ]
}

/** The number of applicants by stage. Each figure links to its filtered list. */
export function ApplicationFigures({ instituteId }: { instituteId: Uuid | null }) {
  const { data, isError } = useAdmissionsListQuery(instituteId)
  if (isError && !data) return null
  return (
    <KpiGrid className="tv-application-figures">
      {figuresOf(data?.items).map(({ stage, ...tile }) => (
        <KpiLink
          key={stage}
          to="/admissions"
          search={stage === 'all' ? {} : { stage }}
          replace
          resetScroll={false}
          {...tile}
        />
      ))}
    </KpiGrid>
  )
}
