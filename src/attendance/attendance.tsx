import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { HubPage } from '../shell/frame/HubPage.tsx'
import { ATTENDANCE_VIEWS } from './reports/attendanceViews.ts'

function AttendancePage() {
  return <HubPage name={MODULE_LABELS.attendanceReports} views={ATTENDANCE_VIEWS} />
}

export { AttendancePage as component }
