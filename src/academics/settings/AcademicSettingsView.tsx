import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { AttendanceConfigPanel } from './AttendanceConfigPanel.tsx'
import { PromotionWorkflowCard } from './PromotionWorkflowCard.tsx'
import './settings.css'

export const component = institutePage({}, function AcademicSettingsView() {
  return (
    <div className="tv-split">
      <div className="tv-stack">
        <AttendanceConfigPanel />
      </div>
      <div className="tv-stack">
        <AttendanceNotificationsCard />
        <PromotionWorkflowCard />
      </div>
    </div>
  )
})

function AttendanceNotificationsCard() {
  return (
    <Card>
      <CardHeader title="Attendance Notifications" hint="Delivery is handled automatically" />
      <CardBody className="tv-stack tv-stack--tight">
        <p>Attendance notifications are sent automatically when registers are submitted.</p>
        <p className="tv-muted">Timing, triggers, and recipients follow your institute configuration.</p>
      </CardBody>
    </Card>
  )
}
