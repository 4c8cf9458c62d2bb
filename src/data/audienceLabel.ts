import type { AudienceScope } from '../core/api/wireTypes.ts'

const AUDIENCE_LABELS: Record<AudienceScope, string> = {
  all: 'All',
  students: 'Students',
  parents: 'Parents',
  teachers: 'Teachers',
  classes: 'Classes',
}

/** Older announcements and events say "Classes · Class 10 · A". */
const withSection = (label: string) => label.replace(/^(Classes · .+ · )([^·\s]+)$/, '$1Sec $2')

/** For whom something is meant: its own words, else those of its scope. */
export const audienceLabel = (record: { audienceLabel: string | null; audienceScope: AudienceScope }) =>
  withSection(record.audienceLabel?.trim() ?? '') || AUDIENCE_LABELS[record.audienceScope] || 'All'
