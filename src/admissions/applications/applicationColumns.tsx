import type { AdmissionListItem } from '../../data/admissions/admissions.ts'
import { PersonName } from '../../people/PersonName.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { ApplicationActions } from './ApplicationActions.tsx'
import { stageBadge } from './admissionWords.tsx'
import { DocumentCount } from './DocumentCount.tsx'

const columns: DataColumn<AdmissionListItem>[] = [
  {
    head: 'Applicant',
    cell: ({ id, name, applied }) => (
      <div className="tv-applicant">
        <PersonName personId={id} name={name} subtitle={`Applied ${applied}`} />
      </div>
    ),
  },
  { head: 'Class', cell: ({ grade }) => grade, width: '7rem', phone: 'plain' },
  {
    head: 'Docs',
    cell: ({ id }) => <DocumentCount applicationId={id} />,
    mono: true,
    width: '4.75rem',
    phone: 'hidden',
  },
  { head: 'Stage', cell: stageBadge, width: '11.5rem', phone: 'badge' },
]

/** Without `onConvert`, the column with the decision buttons is left out. */
export const applicationColumns = (
  onConvert: ((application: AdmissionListItem) => void) | null,
): DataColumn<AdmissionListItem>[] =>
  onConvert
    ? [
        ...columns,
        {
          head: 'Next step',
          buttons: true,
          cell: (application) => (
            <div className="tv-application-actions">
              <ApplicationActions application={application} size="sm" onConvert={onConvert} />
            </div>
          ),
          align: 'right',
          width: '11rem',
          // Phone users decide in the application's dialog instead.
          phone: 'hidden',
        },
      ]
    : columns
