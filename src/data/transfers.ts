import type { Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'

/** A student moves from one institute to another. */
export interface TransferRequestDto {
  id: Uuid
  sourceInstituteId: Uuid
  destinationInstituteId: Uuid
  sourceStudentId: Uuid
  /** What the source shares of the student. */
  sourceStudentPreview?: { displayName?: string }
  status: 'pending' | 'completed' | 'rejected' | 'cancelled'
  effectiveOn: DateKey | null
}
