import type { InstituteKind, InstituteStatus } from '../../core/institute/records.ts'

export const INSTITUTE_KINDS: readonly InstituteKind[] = [
  'school',
  'junior_college',
  'degree_college',
  'engineering',
  'university',
]
export const INSTITUTE_STATUSES: readonly InstituteStatus[] = ['active', 'inactive', 'suspended', 'archived']
