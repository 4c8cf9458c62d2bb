import type { AdmissionOpeningItem } from '../../data/admissionPrograms.ts'
import type { SectionDto } from '../../data/classes.ts'
import { normalizeClassKey } from '../../data/classNames.ts'
import type { ClassOption } from '../../data/classOptions.ts'
import type { EnrollmentDto } from '../../data/enrollments.ts'

/** Of a class for which nobody has set up how many fit. */
export const DEFAULT_CLASS_CAPACITY = 50

export interface ClassSeatAvailability {
  id: string
  classLabel: string
  totalCapacity: number
  occupied: number
  available: number
  hasOpening: boolean
  source: 'class-directory' | 'default'
}

interface School {
  classOptions: readonly ClassOption[]
  sections: readonly Pick<SectionDto, 'id' | 'capacity'>[]
  enrollments: readonly Pick<EnrollmentDto, 'sectionId' | 'status'>[]
  openings: readonly Opening[]
}

const sum = (numbers: (number | null)[]) =>
  numbers.reduce<number>((total, number) => total + Math.max(0, number ?? 0), 0)

type Opening = Pick<AdmissionOpeningItem, 'name' | 'status' | 'seatsAvailable'>

/** What the openings of a class have left; null when there is none. */
export function openSeats(openings: readonly Opening[], classLabel: string): number | null {
  const key = normalizeClassKey(classLabel)
  const ofClass = openings.filter(({ name, status }) => status === 'open' && normalizeClassKey(name) === key)
  return ofClass.length > 0 ? sum(ofClass.map(({ seatsAvailable }) => seatsAvailable)) : null
}

/** The free places of each class. Where there is an opening, no more are offered than it has. */
export function seatsByClass({ classOptions, sections, enrollments, openings }: School): ClassSeatAvailability[] {
  return classOptions.map(({ value, label, sections: ofClass }) => {
    const ids = new Set(ofClass.map(({ sectionId }) => sectionId))
    const capacity = sum(sections.filter(({ id }) => ids.has(id)).map((section) => section.capacity))
    const totalCapacity = capacity || DEFAULT_CLASS_CAPACITY
    const occupied = enrollments.filter(({ sectionId, status }) => status === 'active' && ids.has(sectionId)).length
    const remaining = Math.max(0, totalCapacity - occupied)
    const offered = openSeats(openings, label)
    return {
      id: value,
      classLabel: label,
      totalCapacity,
      occupied,
      available: Math.min(offered ?? remaining, remaining),
      hasOpening: offered !== null,
      source: capacity ? 'class-directory' : 'default',
    }
  })
}
