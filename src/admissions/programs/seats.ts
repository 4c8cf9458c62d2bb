import type { EnrollmentDto } from '../../data/academics/enrollments.ts'
import type { AdmissionOpeningItem } from '../../data/admissions/admissionPrograms.ts'
import type { SectionDto } from '../../data/classes/classes.ts'
import { classDisplayLabel, normalizeClassKey } from '../../data/classes/classNames.ts'
import type { ClassOption } from '../../data/classes/classOptions.ts'
import type { PortalOpening } from '../../data/device/portalOpenings.ts'

/** Assumed capacity when a class has none set. */
const DEFAULT_CLASS_CAPACITY = 50

export interface ClassSeatAvailability {
  id: string
  classLabel: string
  totalCapacity: number
  occupied: number
  available: number
  hasOpening: boolean
  source: 'class-directory' | 'default'
}

/** The remaining seats in the openings of each class, by normalized class name. */
type OfferedSeats = ReadonlyMap<string, { classLabel: string; seats: number }>

const wholeSeats = (seats: unknown) => Math.max(0, Math.floor(Number(seats) || 0))

const sum = (numbers: unknown[]) => numbers.reduce<number>((total, number) => total + wholeSeats(number), 0)

/** Openings from the service, plus those of the portal's own list for classes that have none in the service. */
export function offeredSeats(
  openings: readonly Pick<AdmissionOpeningItem, 'name' | 'status' | 'seatsAvailable'>[],
  portalOpenings: readonly PortalOpening[],
): OfferedSeats {
  const known = new Set(openings.map(({ name }) => normalizeClassKey(name)))
  const ofPortal = portalOpenings.flatMap(({ name, grades, seatsAvailable }) =>
    (Array.isArray(grades) && grades.length > 0 ? grades : [name])
      .map((grade) => ({ name: String(grade ?? ''), seatsAvailable }))
      .filter((opening) => !known.has(normalizeClassKey(opening.name))),
  )
  const offered = new Map<string, { classLabel: string; seats: number }>()
  for (const { name, seatsAvailable } of [...openings.filter(({ status }) => status === 'open'), ...ofPortal]) {
    const key = normalizeClassKey(name)
    const { classLabel, seats } = offered.get(key) ?? { classLabel: classDisplayLabel(name) || 'Unknown', seats: 0 }
    offered.set(key, { classLabel, seats: seats + wholeSeats(seatsAvailable) })
  }
  return offered
}

interface School {
  classOptions: readonly ClassOption[]
  sections: readonly Pick<SectionDto, 'id' | 'capacity'>[]
  enrollments: readonly Pick<EnrollmentDto, 'sectionId' | 'status'>[]
  offered: OfferedSeats
}

/** The free seats of each class, limited to those of its opening if there is one. */
export function seatsByClass({ classOptions, sections, enrollments, offered }: School): ClassSeatAvailability[] {
  const rowOf = (id: string, classLabel: string, sectionIds: ReadonlySet<string>): ClassSeatAvailability => {
    const capacity = sum(sections.filter((section) => sectionIds.has(section.id)).map((section) => section.capacity))
    const totalCapacity = capacity || DEFAULT_CLASS_CAPACITY
    const taken = enrollments.filter(({ sectionId, status }) => status === 'active' && sectionIds.has(sectionId))
    const remaining = Math.max(0, totalCapacity - taken.length)
    const opening = offered.get(normalizeClassKey(classLabel))
    return {
      id,
      classLabel,
      totalCapacity,
      occupied: taken.length,
      available: Math.min(opening?.seats ?? remaining, remaining),
      hasOpening: opening !== undefined,
      source: capacity ? 'class-directory' : 'default',
    }
  }
  const known = new Set(classOptions.map(({ label }) => normalizeClassKey(label)))
  const unknown = [...offered].filter(([key]) => !known.has(key))
  return [
    ...classOptions.map((each) => rowOf(each.value, each.label, new Set(each.sections.map((one) => one.sectionId)))),
    // Includes openings for classes that do not exist yet.
    ...unknown.map(([key, { classLabel }]) => rowOf(key, classLabel, new Set())),
  ]
}
