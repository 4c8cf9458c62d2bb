import { getRouteApi } from '@tanstack/react-router'
import { MODULE_LABELS } from '../core/pageLabels.ts'
import { ATTENDANCE_VIEW_CONFIG, resolveSearchView } from '../core/searchViews.ts'
import { HubPage } from '../shell/frame/HubPage.tsx'
import { ATTENDANCE_VIEWS } from './reports/attendanceViews.ts'

const route = getRouteApi('/attendance')

function AttendancePage() {
  const view = resolveSearchView(route.useSearch().view, ATTENDANCE_VIEW_CONFIG)
  return <HubPage name={MODULE_LABELS.attendanceReports} views={ATTENDANCE_VIEWS} view={view} />
}

export { AttendancePage as component }
