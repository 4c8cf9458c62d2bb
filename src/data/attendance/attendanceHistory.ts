import type { Uuid } from '../../core/api/wireTypes.ts'
import { type DateKey, toLocalDateKey } from '../../core/format/dates.ts'
import { compactSectionCode, normalizeClassKey } from '../classes/classNames.ts'
import { type AttendanceConfigDto, inOrderOfStart, versionStart } from './attendanceConfig.ts'

/** A version of the attendance configuration as its history shows it. */
export interface AttendanceConfigHistoryVersion
  extends Pick<AttendanceConfigDto, 'id' | 'effectiveFrom' | 'method' | 'owner' | 'scope' | 'createdAt'> {
  classTargets: string[]
  /** Section codes, or a class and a section as "Class 10::A". */
  sectionTargets: string[]
  /** A name, or "API" for a version that no person has saved. */
  createdBy: string
}

export interface AttendanceConfigTimelineEntry {
  version: AttendanceConfigHistoryVersion
  appliesFrom: DateKey
  /** Null while no later version replaces this one. Earlier than `appliesFrom` when this one never applied. */
  appliesTo: DateKey | null
  nextEffectiveFrom: DateKey | null
}

export function toConfigHistoryVersion(
  { classCodes, sectionCodes, createdByUserProfileId, ...version }: AttendanceConfigDto,
  names: ReadonlyMap<Uuid, string>,
): AttendanceConfigHistoryVersion {
  return {
    ...version,
    classTargets: classCodes ?? [],
    sectionTargets: sectionCodes ?? [],
    createdBy: createdByUserProfileId ? (names.get(createdByUserProfileId) ?? 'Member') : 'API',
  }
}

/** "Class 10::a" and "10::A" become the same key. A section code without a class stays as it is. */
function sectionTarget(key: string): string {
  const [className = '', section] = key.split('::')
  return section === undefined ? key.trim() : `${normalizeClassKey(className)}::${compactSectionCode(section)}`
}

/** What a version applies to, in a form that can be compared. */
function targetsOf({ scope, classTargets, sectionTargets }: AttendanceConfigHistoryVersion): string[] {
  if (scope === 'institute') return ['institute']
  return scope === 'class' ? classTargets.map(normalizeClassKey) : sectionTargets.map(sectionTarget)
}

function previousDateKey(date: DateKey): DateKey {
  const day = new Date(`${date}T12:00:00`)
  day.setDate(day.getDate() - 1)
  return toLocalDateKey(day)
}

function supersedesAttendanceConfigVersion(
  earlier: AttendanceConfigHistoryVersion,
  later: AttendanceConfigHistoryVersion,
): boolean {
  if (later.scope !== earlier.scope || versionStart(later) <= versionStart(earlier)) return false
  const targets = targetsOf(earlier)
  return targetsOf(later).some((target) => targets.includes(target))
}

/** From when to when each version applies, oldest first. */
export function buildAttendanceConfigTimeline(
  versions: readonly AttendanceConfigHistoryVersion[],
): AttendanceConfigTimelineEntry[] {
  const ordered = inOrderOfStart(versions)
  return ordered.map((version) => {
    const successor = ordered.find((later) => supersedesAttendanceConfigVersion(version, later))
    return {
      version,
      appliesFrom: version.effectiveFrom,
      appliesTo: successor ? previousDateKey(successor.effectiveFrom) : null,
      nextEffectiveFrom: successor?.effectiveFrom ?? null,
    }
  })
}

/**
 * Returns the version that applies on the date. Rules for a section take precedence over rules for its class, and rules
 * for the class over those for the institute. If there are none of these, returns the newest version that has begun.
 */
export function findAttendanceConfigInForce(
  date: DateKey,
  { sectionKey, classLabel }: { sectionKey?: string; classLabel?: string },
  versions: readonly AttendanceConfigHistoryVersion[],
): AttendanceConfigHistoryVersion | null {
  const begun = inOrderOfStart(versions.filter(({ effectiveFrom }) => effectiveFrom <= date))
  const newestFor = (scope: AttendanceConfigDto['scope'], target: string) =>
    begun.findLast((version) => version.scope === scope && targetsOf(version).includes(target))
  return (
    (sectionKey && newestFor('section', sectionTarget(sectionKey))) ||
    (classLabel && newestFor('class', normalizeClassKey(classLabel))) ||
    newestFor('institute', 'institute') ||
    begun.at(-1) ||
    null
  )
}

function placesOf({ scope, classTargets, sectionTargets }: AttendanceConfigHistoryVersion) {
  if (scope === 'class') return classTargets.map((classLabel) => ({ classLabel }))
  return scope === 'section' ? sectionTargets.map((sectionKey) => ({ sectionKey })) : [{}]
}

/**
 * Whether the version applies to at least one of its classes or sections on the date. Newer versions may have replaced
 * it for the others.
 */
export const isAttendanceConfigActiveOn = (
  version: AttendanceConfigHistoryVersion,
  date: DateKey,
  versions: readonly AttendanceConfigHistoryVersion[],
): boolean =>
  version.effectiveFrom <= date &&
  placesOf(version).some((place) => findAttendanceConfigInForce(date, place, versions)?.id === version.id)
