import { BriefcaseBusiness } from 'lucide-react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { type CareerJobItem, useCareerJobsQuery } from '../../data/admissions/careers.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { CellLines } from '../../shell/kit/lists/CellLines.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { PortalButton } from '../portal/PortalButton.tsx'
import { SendButton } from '../SendButton.tsx'
import { jobBadge } from './careerWords.tsx'
import { updateCareerJob } from './careerWrites.ts'

const columns: DataColumn<CareerJobItem>[] = [
  {
    head: 'Job',
    cell: ({ title, category, employmentTypeLabel, workModeLabel, locationLabel }) => (
      <CellLines more={[[category, employmentTypeLabel, workModeLabel, locationLabel].join(' · ')]}>
        <span className="tv-strong">{title}</span>
      </CellLines>
    ),
  },
  { head: 'Openings', cell: ({ openingsCount }) => openingsCount, align: 'right', mono: true, width: '8rem' },
  { head: 'Status', cell: jobBadge, width: '9rem', phone: 'badge' },
]

export function JobsCard({ instituteId }: { instituteId: Uuid | null }) {
  const jobs = useListRows(useCareerJobsQuery(instituteId))
  const closeButton = (job: CareerJobItem) =>
    job.status === 'open' && (
      <SendButton
        label="Close"
        changes="careers"
        send={() => updateCareerJob(job.id, { status: 'closed' })}
        done={`Closed ${job.title}`}
        failed="Failed to close job"
      />
    )
  return (
    <Card>
      <CardHeader
        title="Job postings"
        hint={counted(jobs.countText, 'job')}
        action={
          instituteId && (
            <PortalButton portal="careers" destination="jobs">
              Post roles
            </PortalButton>
          )
        }
      />
      <DataList
        list={jobs}
        things="career jobs"
        columns={columns}
        actions={instituteId ? closeButton : undefined}
        empty={{ icon: <BriefcaseBusiness />, title: 'No job postings found for this institute.' }}
      />
    </Card>
  )
}
