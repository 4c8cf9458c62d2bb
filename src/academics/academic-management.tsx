import { getRouteApi } from '@tanstack/react-router'
import { MODULE_LABELS } from '../core/pageLabels.ts'
import { HubPage } from '../shell/frame/HubPage.tsx'
import { ACADEMIC_HUB_TABS } from './academicViews.ts'

const route = getRouteApi('/academic-management')

function AcademicManagementPage() {
  return <HubPage name={MODULE_LABELS.academics} views={ACADEMIC_HUB_TABS} view={route.useSearch().view} />
}

export { AcademicManagementPage as component }
