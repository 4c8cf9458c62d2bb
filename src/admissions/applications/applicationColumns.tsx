import type { AdmissionListItem } from '../../data/admissions.ts'
import { PersonName } from '../../people/PersonName.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { ApplicationActions, type ApplicationSteps } from './ApplicationActions.tsx'
import { stageBadge } from './admissionWords.tsx'
import { DocumentCount } from './DocumentCount.tsx'

const columns: DataColumn<AdmissionListItem>[] = [
  { head: 'Applicant', cell: ({ id, name }) => <PersonName personId={id} name={name} /> },
  { head: 'Class', cell: ({ grade }) => grade, width: '14%', phone: 'plain' },
  { head: 'Applied', cell: ({ applied }) => applied, width: '7.5rem', phone: 'plain' },
  {
    head: 'Docs',
    cell: ({ id }) => <DocumentCount applicationId={id} />,
    mono: true,
    width: '5rem',
    phone: 'line',
  },
  { head: 'Stage', cell: stageBadge, width: '12rem', phone: 'badge' },
]

/** Without `steps` nothing can be decided. */
export const applicationColumns = (steps: ApplicationSteps | null): DataColumn<AdmissionListItem>[] =>
  steps
    ? [
        ...columns,
        {
          head: 'Next step',
          cell: (application) => (
            <div className="tv-application-actions">
              <ApplicationActions application={application} size="sm" {...steps} />
            </div>
          ),
          align: 'right',
          width: '12.5rem',
          phone: 'plain',
        },
      ]
    : columns
