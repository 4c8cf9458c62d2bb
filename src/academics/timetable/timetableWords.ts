import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import type { TimetableSectionSummary, TimetableSlotItem } from '../../data/academics/timetable.ts'
import type { BadgeTone } from '../../shell/kit/Badge.tsx'

/** The texts of a timetable cell. */
interface Lesson {
  subject: string
  teacher: string
}

/** Splits "Mathematics · Asha Rao" into subject and teacher. */
export function splitAssignmentLabel(label: string): Lesson {
  const [subject = '', teacher = ''] = label.split('·').map((part) => part.trim())
  return { subject: subject || label.trim(), teacher }
}

/** The subject and teacher of a slot. If they are unknown, the period number, so that the cell does not look free. */
export function lessonOf(slot: TimetableSlotItem, labels: ReadonlyMap<string, string>): Lesson {
  return splitAssignmentLabel(labels.get(slot.teacherAssignmentId) ?? `Period ${slot.periodIndex}`)
}

export const sectionTitle = ({
  classLabel,
  sectionLabel,
}: Pick<TimetableSectionSummary, 'classLabel' | 'sectionLabel'>) => classSectionLabel(classLabel, sectionLabel)

type PublishStatus = TimetableSectionSummary['publishStatus']

export const publishStatusLabel = (status: PublishStatus) =>
  ({ published: 'Published', draft: 'Draft', empty: 'Empty' })[status]

export const publishStatusTone = (status: PublishStatus): BadgeTone =>
  (({ published: 'success', draft: 'warning', empty: 'neutral' }) as const)[status]
