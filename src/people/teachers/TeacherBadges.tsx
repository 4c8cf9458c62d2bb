import type { TeacherListStatus, TeacherRole } from '../../data/people/teacherWords.ts'
import { Badge, type BadgeTone } from '../../shell/kit/Badge.tsx'
import { TEACHER_STATUS_LABELS, teacherRoleLabel } from './teacherWording.ts'

const STATUS_TONES: Record<TeacherListStatus, BadgeTone> = {
  active: 'success',
  'on-leave': 'warning',
  pending: 'warning',
}
const ROLE_TONES: Record<TeacherRole, BadgeTone> = {
  'subject-teacher': 'info',
  'activity-coordinator': 'warning',
  both: 'success',
}

export const TeacherStatusBadge = ({ status }: { status: TeacherListStatus }) => (
  <Badge tone={STATUS_TONES[status]}>{TEACHER_STATUS_LABELS[status]}</Badge>
)

export const TeacherRoleBadge = ({ role }: { role: TeacherRole }) => (
  <Badge tone={ROLE_TONES[role]}>{teacherRoleLabel(role)}</Badge>
)
