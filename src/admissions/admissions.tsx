import { MODULE_LABELS } from '../core/pageLabels.ts'
import { useAdmissionsListQuery } from '../data/admissions.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { useListRows } from '../shell/kit/lists/listRows.ts'
import { ApplicationFigures } from './applications/ApplicationFigures.tsx'
import { ApplicationsCard } from './applications/ApplicationsCard.tsx'
import { APPLICATION_FILTERS } from './applications/applicationFilters.ts'
import './admissions.css'

export const component = institutePage(APPLICATION_FILTERS, function AdmissionsPage(page) {
  const { instituteId, filters, setFilters } = page
  const { countText } = useListRows(useAdmissionsListQuery(instituteId))
  return (
    <AppShell eyebrow="Services" title={MODULE_LABELS.admissions} subtitle={`${countText} applications`}>
      <ApplicationFigures instituteId={instituteId} />
      <ApplicationsCard instituteId={instituteId} filters={filters} setFilters={setFilters} />
    </AppShell>
  )
})
