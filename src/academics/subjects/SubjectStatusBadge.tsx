import type { SubjectDto } from '../../data/academics/subjects.ts'
import { Badge } from '../../shell/kit/Badge.tsx'

export const SUBJECT_STATUS_OPTIONS = [
  { value: 'active', label: 'Active' },
  { value: 'draft', label: 'Draft' },
]

export const SubjectStatusBadge = ({ status }: Pick<SubjectDto, 'status'>) => (
  <Badge tone={status === 'active' ? 'success' : 'warning'}>{status}</Badge>
)
