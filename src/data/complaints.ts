import type { IsoTime, Uuid } from '../core/api/wireTypes.ts'

export type ComplaintStatus =
  'draft' | 'pending' | 'review' | 'forwarded' | 'resolved' | 'closed' | 'rejected' | 'archived'

export interface ComplaintDto {
  id: Uuid
  instituteId: Uuid
  title: string
  body: string
  /** Free text: "general". */
  category: string
  priority: 'low' | 'medium' | 'high'
  destination: 'principal_admin' | 'class_teacher'
  status: ComplaintStatus
  studentId: Uuid | null
  teacherId: Uuid | null
  requestedByUserId: Uuid | null
  responseNote: string | null
  createdAt: IsoTime
}
