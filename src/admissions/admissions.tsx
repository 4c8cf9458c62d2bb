import { Armchair, UserPlus } from 'lucide-react'
import { counted } from '../core/format/counted.ts'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { useAdmissionsOpeningsQuery, useAdmissionsProgramsQuery } from '../data/admissions/admissionPrograms.ts'
import { useAdmissionsListQuery } from '../data/admissions/admissions.ts'
import { HubPage } from '../shell/frame/HubPage.tsx'
import { useListRows } from '../shell/kit/lists/listRows.ts'
import { lazyPage } from '../shell/loading/lazyPage.tsx'
import { ApplicationsView } from './applications/ApplicationsView.tsx'
import { PortalButton } from './portal/PortalButton.tsx'
import './admissions.css'

const VIEWS = [
  {
    view: 'applications',
    label: 'Applications',
    title: MODULE_LABELS.admissions,
    icon: UserPlus,
    // Loaded with the page and not on demand, because nearly all users need this tab.
    content: ApplicationsView,
  },
  {
    view: 'programs',
    label: 'Programs & seats',
    shortLabel: 'Seats',
    icon: Armchair,
    content: lazyPage(() => import('./programs/ProgramsView.tsx')),
  },
]

function AdmissionsPage() {
  const { activeInstituteId } = useInstituteContext()
  const applications = useListRows(useAdmissionsListQuery(activeInstituteId))
  const programs = useListRows(useAdmissionsProgramsQuery(activeInstituteId))
  const openings = useListRows(useAdmissionsOpeningsQuery(activeInstituteId))
  const subtitle = [
    counted(applications.countText, 'application'),
    counted(programs.countText, 'program'),
    counted(openings.countText, 'opening'),
  ].join(' · ')
  return (
    <HubPage
      name={MODULE_LABELS.admissions}
      eyebrow="Services"
      views={VIEWS.map((view) => ({ ...view, subtitle }))}
      actions={
        activeInstituteId && (
          <>
            <PortalButton portal="admissions" destination="applications">
              Review applications
            </PortalButton>
            <PortalButton portal="admissions" destination="institute" variant="primary">
              Open Admissions portal
            </PortalButton>
          </>
        )
      }
    />
  )
}

export { AdmissionsPage as component }
