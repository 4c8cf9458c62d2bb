import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { HubPage } from '../shell/frame/HubPage.tsx'
import { ACADEMIC_HUB_TABS } from './academicViews.ts'

function AcademicManagementPage() {
  return <HubPage name={MODULE_LABELS.academics} views={ACADEMIC_HUB_TABS} />
}

export { AcademicManagementPage as component }
