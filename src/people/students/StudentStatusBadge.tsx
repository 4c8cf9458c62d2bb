import type { StudentListItem } from '../../data/students.ts'
import { Badge, type BadgeTone } from '../../shell/kit/Badge.tsx'
import { STUDENT_STATUS_LABELS } from './studentFilters.ts'

const TONES: Record<StudentListItem['status'], BadgeTone> = {
  active: 'success',
  watch: 'warning',
  'at-risk': 'danger',
  graduated: 'info',
  inactive: 'neutral',
}

/** A student who may not use the portal is marked as that first. */
export function StudentStatusBadge({ student }: { student: Pick<StudentListItem, 'status' | 'accessStatus'> }) {
  const { status, accessStatus } = student
  if (accessStatus === 'hold') return <Badge tone="warning">Hold</Badge>
  if (accessStatus === 'suspended') return <Badge tone="danger">Suspended</Badge>
  return <Badge tone={TONES[status]}>{STUDENT_STATUS_LABELS[status]}</Badge>
}
