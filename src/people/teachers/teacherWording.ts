import type { TeacherListItem } from '../../data/people/teachers.ts'
import type { PortalAccess, TeacherListStatus, TeacherRole } from '../../data/people/teacherWords.ts'

export const TEACHER_ROLE_OPTIONS: { value: TeacherRole; label: string }[] = [
  { value: 'subject-teacher', label: 'Subject Teacher' },
  { value: 'activity-coordinator', label: 'Activity Coordinator' },
  { value: 'both', label: 'Both Roles' },
]

export const TEACHER_STATUS_LABELS: Record<TeacherListStatus, string> = {
  active: 'Active',
  'on-leave': 'On leave',
  pending: 'Pending',
}

export const TEACHER_STATUS_OPTIONS = Object.entries(TEACHER_STATUS_LABELS).map(([value, label]) => ({ value, label }))

export const PORTAL_ACCESS_LABELS: PortalAccess[] = ['Faculty + Grading', 'Faculty only', 'Read-only']

export const teacherRoleLabel = (role: TeacherRole) =>
  TEACHER_ROLE_OPTIONS.find(({ value }) => value === role)?.label ?? role

/** "Meera Iyer · EMP-014" */
export const teacherSubtitle = ({ name, identityLabel }: TeacherListItem) => `${name} · ${identityLabel}`
