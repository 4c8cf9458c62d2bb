import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import { counted } from '../../core/format/counted.ts'
import { formatNumber } from '../../core/format/numbers.ts'
import type { AcademicYearListItem } from '../../data/academics/academicYears.ts'
import type { EnrollmentDto } from '../../data/academics/enrollments.ts'
import { byId, groupBy } from '../../data/byId.ts'
import type { ClassDto, ClassRecords } from '../../data/classes/classes.ts'
import { classMatchesName } from '../../data/classes/classNames.ts'
import { nameOrCode } from '../../data/entityLabel.ts'
import { inFinalClasses } from '../graduation/finalClasses.ts'
import { runningYearDoubt } from '../roster/runningYearDoubt.ts'
import { classSectionChoices, placeOnLadder, sameSection } from '../roster/yearClasses.ts'
import { findsPlacedTwice, newRollNumbers, type PromotionAction, type PromotionRow } from './promotionPlan.ts'

interface Promotion {
  rows: PromotionRow[]
  /** The year that the students leave. */
  year?: AcademicYearListItem
  source: ClassRecords
  target: ClassRecords
  /** Students already enrolled in the target year. */
  placed: readonly EnrollmentDto[]
}

/**
 * Warnings to confirm before promoting, because a wrong promotion is hard to undo. The usual mistake is to forget to
 * change the target for a whole class.
 */
export function promotionDoubts({ rows, ...years }: Promotion): string[] {
  const isPlacedTwice = findsPlacedTwice(years.placed)
  const leftOut = rows.filter(isPlacedTwice).map(({ enrollment }) => enrollment.studentName)
  const promotion = { ...years, rows: rows.filter((row) => !isPlacedTwice(row)) }
  const leavers = promotion.rows.flatMap(({ action, place, enrollment }) =>
    place || action === 'graduate' ? enrollment : [],
  )
  const running = runningYearDoubt(promotion.year, leavers)
  const moves = movesOf(promotion)
  const misplaced = moves.filter((move) => !isUsual(move))
  const usual = moves.filter(isUsual)
  const merged = usual.filter((move) => usual.some((other) => isMergedWith(move, other)))
  const resectioned = misplaced.length > 0 ? [] : resectionedStudents(promotion)
  const early = earlyGraduates(promotion)
  const crowded = crowdedSections(promotion)
  const renumbered = newRollNumbers(promotion.rows, promotion.placed).size
  return [
    ...(running ? [running] : []),
    ...(leftOut.length > 0
      ? [`Already enrolled in the target year: ${leftOut.join(', ')}. If you apply, they are left out.`]
      : []),
    ...(misplaced.length > 0
      ? [`Not the next class, or not the same class for repeaters: ${misplaced.map(moveText).join(', ')}.`]
      : []),
    ...(merged.length > 0 ? [`Several classes into one: ${merged.map(moveText).join(', ')}.`] : []),
    ...(resectioned.length > 0 ? [`Not in the section of the same name: ${resectioned.join(', ')}.`] : []),
    ...(early.length > 0 ? [`Graduate, though not in a final class: ${early.join(', ')}.`] : []),
    ...(crowded.length > 0 ? [`Not enough seats: ${crowded.join(', ')}.`] : []),
    ...(renumbered > 0
      ? [`Roll number already taken: ${counted(renumbered, 'student')} will get the next free one.`]
      : []),
  ]
}

/** Students of one class who move to the same target class. */
interface Move {
  action: PromotionAction
  from: ClassDto
  to: ClassDto
  count: number
}

function movesOf({ rows, source, target }: Promotion): Move[] {
  const [sources, targets] = [byId(source.classes), byId(target.classes)]
  const alike = groupBy(rows, ({ action, enrollment, place }) => [action, enrollment.classId, place?.classId].join())
  return [...alike.values()].flatMap((group) => {
    const { action, enrollment, place } = group[0]!
    const [from, to] = [sources.get(enrollment.classId), targets.get(place?.classId ?? '')]
    return from && to ? { action, from, to, count: group.length } : []
  })
}

/**
 * Whether the students move to the next year of the same stream, or to the same year if they repeat it. A class without
 * a stream fits every stream.
 */
function isUsual({ action, from, to }: Move): boolean {
  const [before, after] = [placeOnLadder(from), placeOnLadder(to)]
  const isRepeated = action === 'repeat'
  // The order of classes below Class 1 is unknown, so check only that repeaters stay in their class and others leave
  // it.
  if (before.step === 0 && after.step === 0) return classMatchesName(from, nameOrCode(to)) === isRepeated
  const isOtherStream = before.stream !== after.stream && before.stream !== '' && after.stream !== ''
  return after.step === before.step + (isRepeated ? 0 : 1) && !isOtherStream
}

const isMergedWith = (move: Move, other: Move) =>
  move.action === 'promote' && other.action === 'promote' && move.to === other.to && move.from !== other.from

/** "BiPC 1st Year → MPC 2nd Year (40)" */
const moveText = ({ from, to, count }: Move) => `${nameOrCode(from)} → ${nameOrCode(to)} (${formatNumber(count)})`

const sectionLabels = (year: ClassRecords) =>
  new Map(classSectionChoices(year).map(({ value, label }) => [value, label]))

/** The moves into a section of another name: "Class 5 · Sec B → Class 6 · Sec A (20)". */
function resectionedStudents({ rows, target }: Promotion): string[] {
  const labels = sectionLabels(target)
  const moves = rows.flatMap(({ enrollment: { classLabel, sectionLabel }, place }) =>
    place && sameSection(target, place.classId, sectionLabel)?.id !== place.sectionId
      ? [`${classSectionLabel(classLabel, sectionLabel)} → ${labels.get(place.sectionId)}`]
      : [],
  )
  return [...groupBy(moves, (move) => move)].map(([move, { length }]) => `${move} (${formatNumber(length)})`)
}

/** The classes whose students would graduate although it is not a final class: "Class 11 (2)". */
function earlyGraduates({ rows, source }: Promotion): string[] {
  const graduates = rows.filter(({ action }) => action === 'graduate').map(({ enrollment }) => enrollment)
  const leavers = new Set(inFinalClasses(graduates, source.classes))
  const early = groupBy(
    graduates.filter((student) => !leavers.has(student)),
    ({ classLabel }) => classLabel,
  )
  return [...early].map(([name, { length }]) => `${name} (${formatNumber(length)})`)
}

/** The target sections with more students than seats: "Class 11 · Sec A (90 for 50)". */
function crowdedSections({ rows, target, placed }: Promotion) {
  const arriving = groupBy(
    rows.flatMap(({ place }) => place ?? []),
    ({ sectionId }) => sectionId,
  )
  const present = groupBy(placed, ({ sectionId }) => sectionId)
  const labels = sectionLabels(target)
  return target.sections.flatMap(({ id, capacity }) => {
    const count = (arriving.get(id)?.length ?? 0) + (present.get(id)?.length ?? 0)
    return arriving.has(id) && capacity && count > capacity
      ? `${labels.get(id)} (${formatNumber(count)} for ${capacity})`
      : []
  })
}
