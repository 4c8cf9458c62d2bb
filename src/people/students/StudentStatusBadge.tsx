import type { StudentListItem } from '../../data/students.ts'
import { Badge, type BadgeTone } from '../../shell/kit/Badge.tsx'
import { BARRED_BADGES } from '../portalAccess.tsx'
import { STUDENT_STATUS_LABELS } from './studentWording.ts'

const TONES: Record<StudentListItem['status'], BadgeTone> = {
  active: 'success',
  watch: 'warning',
  'at-risk': 'danger',
  graduated: 'info',
  inactive: 'neutral',
}

export function StudentStatusBadge({ student }: { student: Pick<StudentListItem, 'status' | 'accessStatus'> }) {
  const { status, accessStatus } = student
  return BARRED_BADGES[accessStatus] ?? <Badge tone={TONES[status]}>{STUDENT_STATUS_LABELS[status]}</Badge>
}
