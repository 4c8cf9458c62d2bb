import type { BadgeTone } from '../../shell/kit/Badge.tsx'

export const EXAMS_TEXTS = {
  loading: 'Loading exams…',
  empty: 'No exams found for this institute.',
  needsInstitute: 'Select an institute to load exams.',
  forbidden: 'You do not have access to exams for this institute.',
  error: 'Failed to load exams.',
}

export interface StatusBadge {
  label: string
  tone: BadgeTone
}

export const OUTDATED: StatusBadge = { label: 'Outdated', tone: 'neutral' }
