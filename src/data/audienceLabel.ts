import type { AudienceScope } from '../core/api/wireTypes.ts'

const AUDIENCE_LABELS: Record<AudienceScope, string> = {
  all: 'All',
  students: 'Students',
  parents: 'Parents',
  teachers: 'Teachers',
  classes: 'Classes',
}

/** For whom something is meant: its own words, else those of its scope. */
export const audienceLabel = (record: { audienceLabel: string | null; audienceScope: AudienceScope }) =>
  record.audienceLabel?.trim().replaceAll(' · Sec ', ' · ') || AUDIENCE_LABELS[record.audienceScope] || 'All'
