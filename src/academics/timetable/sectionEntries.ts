import type { Uuid } from '../../core/api/wireTypes.ts'
import type { TimetableAssignmentDto } from '../../data/academics/teacherAssignments.ts'
import type { TimetableSectionSummary, TimetableSlotItem } from '../../data/academics/timetable.ts'
import { byId, groupBy } from '../../data/byId.ts'
import type { TimetableSectionOption } from './sectionOptions.ts'
import { sectionTitle } from './timetableWords.ts'

export interface SectionEntry {
  sectionId: Uuid
  title: string
  slotCount: number
  activeCount: number
  inactiveCount: number
  publishStatus: TimetableSectionSummary['publishStatus']
  /** Number of periods whose teacher has left. */
  teacherless: number
  /** Whether the section's year has ended. */
  isOver: boolean
}

/** Counts the periods of each section whose teacher has left. Students still see these periods. */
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

/** Whether the section needs attention: it has drafts or periods without a teacher. Such sections come first. */
const waits = ({ publishStatus, teacherless, isOver }: SectionEntry) =>
  !isOver && (publishStatus !== 'published' || teacherless > 0)

/** Sections with slots, and those that only have a schedule on this device. Past years come last. */
export function sectionEntries(
  summaries: readonly TimetableSectionSummary[],
  scheduledIds: readonly Uuid[],
  sections: readonly TimetableSectionOption[],
  teacherless: ReadonlyMap<Uuid, number>,
): SectionEntry[] {
  const sectionsById = byId(sections)
  const withSlots = new Set(summaries.map(({ sectionId }) => sectionId))
  const unfilled = scheduledIds
    .filter((id) => !withSlots.has(id))
    .map((sectionId) => ({
      sectionId,
      title: `Class ${sectionId.slice(0, 8)}`,
      slotCount: 0,
      activeCount: 0,
      inactiveCount: 0,
      publishStatus: 'draft' as const,
    }))
  const filled = summaries.map((summary) => ({ ...summary, title: sectionTitle(summary) }))
  const entries = [...filled, ...unfilled].map((entry): SectionEntry => {
    const { label = entry.title, isOver = false } = sectionsById.get(entry.sectionId) ?? {}
    return { ...entry, title: label, isOver, teacherless: isOver ? 0 : (teacherless.get(entry.sectionId) ?? 0) }
  })
  const rank = (entry: SectionEntry) => (waits(entry) ? 0 : entry.isOver ? 2 : 1)
  return entries.toSorted((one, other) => rank(one) - rank(other))
}

/** "42 slots · 40 active · 2 draft" */
export function entryFacts({ slotCount, activeCount, inactiveCount, teacherless }: SectionEntry) {
  if (teacherless > 0) return `${slotCount} slots · ${teacherless} without a teacher`
  const rest = inactiveCount > 0 ? ` · ${inactiveCount} draft` : slotCount === 0 ? ' · table created' : ''
  return `${slotCount} slots · ${activeCount} active${rest}`
}
