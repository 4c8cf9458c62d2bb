import type { AudienceScope } from '../../core/api/wireTypes.ts'

const AUDIENCE_LABELS: Record<AudienceScope, string> = {
  all: 'All',
  students: 'Students',
  parents: 'Parents',
  teachers: 'Teachers',
  classes: 'Classes',
}

/** Adds the "Sec" that older announcements and events lack: "Classes · Class 10 · A". */
const withSection = (label: string) => label.replace(/^(Classes · .+ · )([^·\s]+)$/, '$1Sec $2')

/** The record's own audience label, else the label of its scope. */
export const audienceLabel = (record: { audienceLabel: string | null; audienceScope: AudienceScope }) =>
  withSection(record.audienceLabel?.trim() ?? '') || AUDIENCE_LABELS[record.audienceScope] || 'All'
