import type { Uuid } from '../../core/api/wireTypes.ts'
import { byId, groupBy } from '../../data/byId.ts'
import type { TimetableAssignmentDto } from '../../data/teacherAssignments.ts'
import type { TimetableSectionSummary, TimetableSlotItem } from '../../data/timetable.ts'
import type { TimetableSectionOption } from './sectionOptions.ts'
import { sectionTitle } from './timetableWords.ts'

export interface SectionEntry {
  sectionId: Uuid
  title: string
  slotCount: number
  activeCount: number
  inactiveCount: number
  publishStatus: TimetableSectionSummary['publishStatus']
  /** Periods of a teacher who has left. */
  teacherless: number
}

/** By section. Students still see these periods, and nobody comes. */
export function countTeacherless(
  slots: readonly TimetableSlotItem[],
  assignments: readonly TimetableAssignmentDto[],
  teachers: readonly { id: Uuid }[],
): ReadonlyMap<Uuid, number> {
  const teachersById = byId(teachers)
  const ownerless = new Set(assignments.flatMap(({ id, teacherId }) => (teachersById.has(teacherId) ? [] : [id])))
  const concerned = slots.filter(({ teacherAssignmentId }) => ownerless.has(teacherAssignmentId))
  return new Map([...groupBy(concerned, ({ sectionId }) => sectionId)].map(([id, own]) => [id, own.length]))
}

/** What waits for the office comes first: drafts, and periods without a teacher. */
const waits = ({ publishStatus, teacherless }: SectionEntry) => publishStatus !== 'published' || teacherless > 0

/** The sections with slots, and those for which this device has a schedule and nothing more. */
export function sectionEntries(
  summaries: readonly TimetableSectionSummary[],
  scheduledIds: readonly Uuid[],
  sections: readonly TimetableSectionOption[],
  teacherless: ReadonlyMap<Uuid, number>,
): SectionEntry[] {
  const labels = new Map(sections.map(({ id, label }) => [id, label]))
  const withSlots = new Set(summaries.map(({ sectionId }) => sectionId))
  const entries: SectionEntry[] = [
    ...summaries.map((summary) => ({
      ...summary,
      title: labels.get(summary.sectionId) ?? sectionTitle(summary),
      teacherless: teacherless.get(summary.sectionId) ?? 0,
    })),
    ...scheduledIds
      .filter((id) => !withSlots.has(id))
      .map((id) => ({
        sectionId: id,
        title: labels.get(id) ?? `Class ${id.slice(0, 8)}`,
        slotCount: 0,
        activeCount: 0,
        inactiveCount: 0,
        publishStatus: 'draft' as const,
        teacherless: 0,
      })),
  ]
  return [...entries.filter(waits), ...entries.filter((entry) => !waits(entry))]
}

/** "42 slots · 40 active · 2 draft" */
export function entryFacts({ slotCount, activeCount, inactiveCount, teacherless }: SectionEntry) {
  if (teacherless > 0) return `${slotCount} slots · ${teacherless} without a teacher`
  const rest = inactiveCount > 0 ? ` · ${inactiveCount} draft` : slotCount === 0 ? ' · table created' : ''
  return `${slotCount} slots · ${activeCount} active${rest}`
}
