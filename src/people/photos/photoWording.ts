import { classDisplayLabel } from '../../data/classNames.ts'
import type { PersonPhotoDto, PhotoKind } from '../../data/photos.ts'

export const PHOTO_GROUPS: Record<PhotoKind, { label: string; things: string; empty: string }> = {
  teacher: { label: 'Staff / Teacher', things: 'staff', empty: 'No staff found.' },
  student: { label: 'Student', things: 'students', empty: 'No students in this section.' },
  driver: { label: 'Drivers', things: 'drivers', empty: 'No drivers found.' },
}

export function photoInitials(name: string): string {
  const [first = '?', second] = name.split(/\s+/).filter(Boolean)
  const letters = Array.from(first)
  return (second ? `${letters[0]}${Array.from(second)[0]}` : letters.slice(0, 2).join('')).toUpperCase()
}

/** "Class 5 · ROSE" */
function classSectionCaption(classLabel?: string | null, sectionLabel?: string | null): string {
  const section = sectionLabel?.trim().toUpperCase()
  const name = classDisplayLabel(classLabel) || classLabel?.trim()
  if (!name) return section ? `Sec ${section}` : ''
  return section ? `${name} · ${section}` : name
}

/** The line below the name. */
export function photoCaption(person: PersonPhotoDto): string {
  const { department, licenseNumber, phone, classLabel, sectionLabel, rollNo } = person
  const parts =
    rollNo === undefined
      ? [department ?? licenseNumber, phone]
      : [classSectionCaption(classLabel, sectionLabel), rollNo && `Roll ${rollNo}`]
  return parts.filter((part) => part?.trim()).join(' · ')
}
