import { unqueuedApiClient } from '../../core/api/unqueued.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { isDeviceOnline } from '../../core/online.ts'
import {
  type ExamDto,
  type ExamPaperDto,
  type ExamTimetable,
  type ExamTimetableSlot,
  getExam,
} from '../../data/assessment/exams.ts'
import { clockLabel } from '../../data/clockLabel.ts'
import { formatExamHeader } from './examWording.ts'
import { type ExamPatch, type NewExamPaper, updateExam } from './examWrites.ts'

type Slot = Pick<ExamTimetableSlot, 'id' | 'subjectId' | 'date' | 'startTime'>

let earlier: Promise<unknown> = Promise.resolve()

/**
 * Changes the papers of an exam. The service replaces all papers at once, so each change waits for the one before it
 * and starts from the current list. Otherwise the changes would undo each other. Never queued offline, because papers
 * added by colleagues in the meantime would be lost.
 */
async function changePapers(examId: Uuid, change: (exam: ExamDto) => ExamPatch | null) {
  if (!isDeviceOnline()) throw new Error('You are offline. Change the papers when you are back online.')
  const turn = earlier.then(async () => {
    const patch = change(await getExam(examId))
    if (patch) await updateExam(examId, patch, unqueuedApiClient())
  })
  earlier = turn.catch(() => {})
  return turn
}

/**
 * Finds the stored paper for one on the screen. Ids change with every edit of the exam, so it also compares subject,
 * date and time.
 */
const paperOf = (slot: Slot, papers: readonly ExamPaperDto[]) =>
  papers.find(({ id }) => id === slot.id) ??
  papers.find(
    ({ subjectId, paperDate, startsAt }) =>
      subjectId === slot.subjectId && paperDate === slot.date && clockLabel(startsAt) === slot.startTime,
  )

export const addPaper = (examId: Uuid, paper: NewExamPaper) =>
  changePapers(examId, ({ subjectSchedules: papers, startDate, endDate, header }) => {
    // The paper is already there: an earlier attempt succeeded, but its response was lost.
    if (paperOf({ id: '', date: paper.paperDate, startTime: paper.startsAt, ...paper }, papers)) return null
    // Extend the exam if the paper is outside its dates.
    const first = paper.paperDate < startDate ? paper.paperDate : undefined
    const last = paper.paperDate > endDate ? paper.paperDate : undefined
    const oldDays = formatExamHeader('', { startDate, endDate })
    const newDays = formatExamHeader('', { startDate: first ?? startDate, endDate: last ?? endDate })
    return {
      subjectSchedules: [...papers, paper],
      startDate: first,
      endDate: last,
      // If the header ends with the exam's dates, update them.
      header: oldDays !== newDays && header?.endsWith(oldDays) ? header.replace(oldDays, newDays) : undefined,
    }
  })

export const removePaper = (examId: Uuid, slot: Slot) =>
  changePapers(examId, ({ subjectSchedules: papers }) => {
    const removed = paperOf(slot, papers)
    if (!removed) throw new Error('Failed to remove paper')
    return { subjectSchedules: papers.filter((paper) => paper !== removed) }
  })

interface TimetableChanges {
  header?: string
  startTime?: string
  endTime?: string
  /** The papers in their new order. Their subjects are assigned to the exam's days in this order. */
  order?: readonly ExamTimetableSlot[]
}

/** Moves subjects between the exam's days. Rooms and invigilators stay with the day. */
export function editTimetable({ examId, slots }: ExamTimetable, changes: TimetableChanges) {
  const { header, startTime, endTime, order } = changes
  return changePapers(examId, ({ subjectSchedules: papers }) => ({
    header,
    defaultStartsAt: startTime,
    defaultEndsAt: endTime,
    subjectSchedules:
      order || startTime || endTime
        ? withSubjectsInOrder(papers, inOrderOfDate(slots), order).map((paper) => ({
            ...paper,
            startsAt: startTime ?? paper.startsAt,
            endsAt: endTime ?? paper.endsAt,
          }))
        : undefined,
  }))
}

/**
 * Assigns the subjects in their new order. Papers added by colleagues keep their subject; removed papers are ignored.
 */
function withSubjectsInOrder(papers: readonly ExamPaperDto[], slots: readonly Slot[], order = slots) {
  const stillThere = (shown: readonly Slot[]) => shown.flatMap((slot) => paperOf(slot, papers) ?? [])
  const places = stillThere(slots)
  const subjects = stillThere(order)
  return papers.map((paper) => ({ ...paper, subjectId: subjects[places.indexOf(paper)]?.subjectId ?? paper.subjectId }))
}

export const inOrderOfDate = <Paper extends { date: string }>(papers: readonly Paper[]): Paper[] =>
  papers.toSorted((a, b) => Number(a.date > b.date) - Number(a.date < b.date))

/** Returns the papers sorted by date, with the subjects assigned to them in the given order. */
export const reassignPaperSubjects = <Paper extends Pick<ExamTimetableSlot, 'date' | 'subject' | 'subjectId'>>(
  papers: readonly Paper[],
  subjects: readonly Pick<ExamTimetableSlot, 'subject' | 'subjectId'>[],
) =>
  inOrderOfDate(papers).map((paper, index) => {
    const { subject, subjectId } = subjects[index] ?? paper
    return { ...paper, subject, subjectId, dayNumber: index + 1 }
  })

/** Returns the same list if either index is out of range. */
export function moveListItem<Item>(list: readonly Item[], from: number, to: number): readonly Item[] {
  if (from === to || !(from in list) || !(to in list)) return list
  const moved = list.toSpliced(from, 1)
  return moved.toSpliced(to, 0, list[from]!)
}
