/*
 * Lists the classes without a register today and lets a permitted user remind their teachers. The
 * button only opens the dialog; confirming there checks the permission again, stores the alert,
 * closes the dialog and shows a toast, in that order. The list shows one row per class, whereas
 * the alert works with the same classes grouped by teacher.
 */
import { BellRing } from 'lucide-react'
import { useState } from 'react'
import { getAuthState } from '../../core/auth/authStore.ts'
import { counted } from '../../core/format/counted.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { sendAttendanceAlert } from './attendanceAlerts.ts'
import { NotifyTeachersDialog } from './NotifyTeachersDialog.tsx'
import { groupByTeacher, type TeacherClass } from './pendingClasses.ts'
import { resolveAttendanceViewer } from './viewer.ts'

/**
 * A function and not a constant, so each call reads the user signed in at that moment.
 */
const mayMonitor = () => resolveAttendanceViewer(getAuthState().user).canMonitor

export function PendingClassesCard({ pending }: { pending: readonly TeacherClass[] }) {
  const showToast = useToast()
  const [isAsking, setIsAsking] = useState(false)
  // This is the permission at render time. It only sets the hint and the button, so send must not
  // rely on it.
  const canMonitor = mayMonitor()
  const teachers = groupByTeacher(pending)

  // A refusal returns early and leaves the dialog open. If storing the alert throws, the lines
  // after it do not run, so the dialog stays open and no success is shown.
  function send() {
    // The role may have changed while the dialog was open.
    if (!mayMonitor()) return showToast('View Only — monitor actions are disabled for this role', 'error')
    sendAttendanceAlert(teachers)
    setIsAsking(false)
    showToast(`“Attendance Not Submitted” sent to ${counted(teachers.length, 'teacher')}`, 'success')
  }

  return (
    <Card>
      <CardHeader
        title="Attendance Not Submitted"
        hint={`Teachers own attendance. Admin monitors only — cannot edit marks. ${
          canMonitor ? 'Notify classes still waiting today.' : 'Principal is View Only (notify disabled).'
        } · ${counted(pending.length, 'class', 'classes')} pending`}
        action={
          <Button type="button" disabled={!canMonitor} onClick={() => setIsAsking(true)}>
            <BellRing aria-hidden="true" /> Notify teachers
          </Button>
        }
      />
      <CardBody noPadding>
        <ul className="tv-demo-rows">
          {pending.map(({ classId, classLabel, teacherName }) => (
            <li key={classId}>
              <span className="tv-grow">
                <strong className="tv-strong">{classLabel}</strong>
                <span className="tv-demo-rows__more">{teacherName}</span>
              </span>
              <Badge tone="warning">Not submitted</Badge>
            </li>
          ))}
        </ul>
      </CardBody>
      {isAsking && <NotifyTeachersDialog teachers={teachers} onSend={send} onClose={() => setIsAsking(false)} />}
    </Card>
  )
}
