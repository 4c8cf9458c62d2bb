import type { Uuid } from '../../core/api/wireTypes.ts'
import type { TimetableSectionSummary } from '../../data/timetable.ts'
import type { TimetableSectionOption } from './sectionOptions.ts'
import { sectionTitle } from './timetableWords.ts'

export interface SectionEntry {
  sectionId: Uuid
  title: string
  slotCount: number
  activeCount: number
  inactiveCount: number
  publishStatus: TimetableSectionSummary['publishStatus']
}

/** The sections with slots, then those for which this device has a schedule and nothing more. */
export function sectionEntries(
  summaries: readonly TimetableSectionSummary[],
  scheduledIds: readonly Uuid[],
  sections: readonly TimetableSectionOption[],
): SectionEntry[] {
  const labels = new Map(sections.map(({ id, label }) => [id, label]))
  const withSlots = new Set(summaries.map(({ sectionId }) => sectionId))
  return [
    ...summaries.map((summary) => ({ ...summary, title: labels.get(summary.sectionId) ?? sectionTitle(summary) })),
    ...scheduledIds
      .filter((id) => !withSlots.has(id))
      .map((id) => ({
        sectionId: id,
        title: labels.get(id) ?? `Class ${id.slice(0, 8)}`,
        slotCount: 0,
        activeCount: 0,
        inactiveCount: 0,
        publishStatus: 'draft' as const,
      })),
  ]
}

/** "42 slots · 40 active · 2 draft" */
export function entryFacts({ slotCount, activeCount, inactiveCount }: SectionEntry) {
  const rest = inactiveCount > 0 ? ` · ${inactiveCount} draft` : slotCount === 0 ? ' · table created' : ''
  return `${slotCount} slots · ${activeCount} active${rest}`
}
