import type { Uuid } from '../../core/api/wireTypes.ts'
import { type AdmissionStatus, useAdmissionsListQuery, waitsForConversion } from '../../data/admissions.ts'
import { KpiLink } from '../../shell/kit/KpiLink.tsx'
import { TO_CONVERT } from './applicationFilters.ts'

const STAGES: [stage: AdmissionStatus, label: string, note: string][] = [
  ['review', 'Review', 'In review queue'],
  ['verification', 'Verification', 'Docs verification'],
  ['parent_confirmation', 'Parent confirmation', 'Awaiting parent decision'],
  ['waitlisted', 'Waitlist', 'Seat dependent'],
  ['approved', 'Approved', 'Ready for conversion'],
  ['rejected', 'Rejected', 'Not selected'],
  ['withdrawn', 'Withdrawn', 'Closed by lifecycle/action'],
]

/** How many applicants stand where. Each figure leads to them. */
export function ApplicationFigures({ instituteId }: { instituteId: Uuid | null }) {
  const applications = useAdmissionsListQuery(instituteId).data?.items
  const count = (stage: AdmissionStatus) => applications?.filter((application) => application.stage === stage).length
  const tiles = [
    { stage: 'all', label: 'Total applications', value: applications?.length },
    ...STAGES.map(([stage, label, note]) => ({ stage, label, value: count(stage), note })),
    { stage: TO_CONVERT, label: 'Pending conversion', value: applications?.filter(waitsForConversion).length },
  ]
  return (
    <div className="tv-kpi-grid tv-kpi-grid--3 tv-application-figures">
      {tiles.map(({ stage, label, value }) => (
        <KpiLink
          key={stage}
          to="/admissions"
          search={stage === 'all' ? {} : { stage }}
          replace
          resetScroll={false}
          label={label}
          value={value}
        />
      ))}
    </div>
  )
}
