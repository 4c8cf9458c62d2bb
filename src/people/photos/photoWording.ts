import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import { firstCharacters, initialsOf } from '../../core/format/names.ts'
import { singleSpaced } from '../../core/format/searchText.ts'
import { classDisplayLabel } from '../../data/classes/classNames.ts'
import type { PersonPhotoDto, PhotoKind } from '../../data/people/photos.ts'

export const PHOTO_GROUPS: Record<PhotoKind, { label: string; things: string; empty: string }> = {
  teacher: { label: 'Staff / Teacher', things: 'staff', empty: 'No staff found.' },
  student: { label: 'Student', things: 'students', empty: 'No students in this section.' },
  driver: { label: 'Drivers', things: 'drivers', empty: 'No drivers found.' },
}

export function photoInitials(name: string): string {
  const written = singleSpaced(name)
  const initials = written.includes(' ') ? initialsOf(written, 2) : firstCharacters(written || '?', 2)
  return initials.toUpperCase()
}

/** "Class 5 · Sec ROSE" */
function classSectionCaption(classLabel?: string | null, sectionLabel?: string | null): string {
  return classSectionLabel(
    classDisplayLabel(classLabel) || (classLabel?.trim() ?? ''),
    sectionLabel?.trim().toUpperCase() ?? '',
  )
}

/** The line below a person's name: class and roll number, or department or licence number with the phone number. */
export function photoCaption(person: PersonPhotoDto): string {
  const { department, licenseNumber, phone, classLabel, sectionLabel, rollNo } = person
  const parts =
    rollNo === undefined
      ? [department ?? licenseNumber, phone]
      : [classSectionCaption(classLabel, sectionLabel), rollNo && `Roll ${rollNo}`]
  return parts.filter((part) => part?.trim()).join(' · ')
}
