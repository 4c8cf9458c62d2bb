import type { Uuid } from '../../core/api/wireTypes.ts'
import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import { withUsualDigits } from '../../core/format/digits.ts'
import { searchFor } from '../../core/format/searchText.ts'
import type { AcademicYearListItem } from '../../data/academics/academicYears.ts'
import {
  type EnrollmentListItem,
  type EnrollmentStatus,
  enrollmentStatusLabel,
  hasLeftEarly,
} from '../../data/academics/enrollments.ts'
import { byId } from '../../data/byId.ts'
import { type ClassRecords, classLabelForSection, type SectionDto } from '../../data/classes/classes.ts'
import { codeOrName, nameOrCode } from '../../data/entityLabel.ts'
import type { BadgeTone } from '../../shell/kit/Badge.tsx'
import { type FilterGroup, listFilters } from '../../shell/kit/filters/filterGroups.ts'

interface Choice {
  value: string
  label: string
}

export interface SectionChoice extends Choice {
  classId: Uuid
}

const STATUSES: EnrollmentStatus[] = ['active', 'completed', 'transferred', 'dropped_out', 'graduated']

export const ENROLLMENT_STATUS_OPTIONS: Choice[] = STATUSES.map((value) => ({
  value,
  label: enrollmentStatusLabel(value),
}))

export const ENROLLMENT_STATUS_FILTER_OPTIONS = [{ value: 'all', label: 'All statuses' }, ...ENROLLMENT_STATUS_OPTIONS]

const STATUS_TONES: Record<string, BadgeTone> = {
  active: 'success',
  graduated: 'neutral',
  transferred: 'warning',
  completed: 'warning',
} satisfies Partial<Record<EnrollmentStatus, BadgeTone>>

export const enrollmentStatusTone = (status: string): BadgeTone => STATUS_TONES[status] ?? 'danger'

/** The wanted year if the institute has it, else the active one, else the first. */
export function chooseYear(years: AcademicYearListItem[], wantedId = ''): AcademicYearListItem | undefined {
  return years.find(({ id }) => id === wantedId) ?? years.find(({ status }) => status === 'active') ?? years[0]
}

const inYear = (sections: SectionDto[], yearId?: Uuid) =>
  sections.filter(({ academicYearId }) => !yearId || academicYearId === yearId)

/** The sections that accept students. An inactive section keeps its students but takes no new ones. */
export const openPlaces = <Places extends ClassRecords>(places: Places): Places => ({
  ...places,
  sections: places.sections.filter(({ status }) => status !== 'inactive'),
})

export function taughtClassChoices({ classes, sections }: ClassRecords, yearId?: Uuid): Choice[] {
  const taught = new Set(inYear(sections, yearId).map(({ classId }) => classId))
  return classes.filter(({ id }) => taught.has(id)).map((level) => ({ value: level.id, label: nameOrCode(level) }))
}

/** The sections as choices, class by class: "Class 5 · Sec A". */
export function placeChoices({ classes, sections }: ClassRecords, yearId?: Uuid, classId = 'all'): SectionChoice[] {
  const classesById = byId(classes)
  const ofYear = inYear(sections, yearId)
  return classes
    .filter(({ id }) => classId === 'all' || id === classId)
    .flatMap(({ id }) => ofYear.filter((section) => section.classId === id))
    .map((section) => ({
      value: section.id,
      label: classSectionLabel(classLabelForSection(section, classesById), codeOrName(section)),
      classId: section.classId,
    }))
}

interface PlaceFilters {
  classId: string
  sectionId: string
}

/** Filters for the classes and sections of a year. */
export function placeFilters(
  catalogue: ClassRecords,
  yearId: Uuid | undefined,
  filters: PlaceFilters,
  onFilter: (changes: Partial<PlaceFilters>) => void,
): FilterGroup[] {
  const list = listFilters(filters, onFilter)
  return [
    {
      ...list('classId', 'Class', 'All classes', taughtClassChoices(catalogue, yearId)),
      id: 'class',
      onChange: (classId) => onFilter({ classId, sectionId: 'all' }),
    },
    {
      ...list('sectionId', 'Section', 'All sections', placeChoices(catalogue, yearId, filters.classId)),
      id: 'section',
    },
  ]
}

export function searchRoster(rows: EnrollmentListItem[], text: string): EnrollmentListItem[] {
  const isFound = searchFor(text)
  return rows.filter(({ studentName, rollNo, classLabel, sectionLabel }) =>
    isFound([studentName, rollNo, `${classLabel}-${sectionLabel}`]),
  )
}

/** The fields of an enrollment that roll number checks need. */
export type Seat = Pick<EnrollmentListItem, 'id' | 'sectionId' | 'rollNo' | 'studentName' | 'status'>

/** The roll number in a form for comparing: "07" and "7" are the same number. */
export const bareRollNo = (rollNo: string | null) =>
  withUsualDigits(rollNo ?? '')
    .trim()
    .toLowerCase()
    .replace(/^0+(?=\d)/, '')

type WantedSeat = Pick<Seat, 'sectionId' | 'rollNo'> & Partial<Pick<Seat, 'id' | 'status'>>

/**
 * Why the student can't have the roll number, or null. Students who leave during the year free theirs. `seats` must
 * include all enrollments of the section.
 */
export function rollNoRefusal(seats: readonly Seat[], wanted: WantedSeat): string | null {
  const { id, sectionId, rollNo, status = 'active' } = wanted
  const isSame = (seat: Seat) =>
    !hasLeftEarly(seat) && seat.sectionId === sectionId && bareRollNo(seat.rollNo) === bareRollNo(rollNo)
  const holders = seats.filter(isSame)
  // Old duplicate numbers must not block other changes to the enrollment.
  const isOwn = holders.some((seat) => seat.id === id)
  if (hasLeftEarly({ status }) || isOwn || !holders[0]) return null
  return `Roll number ${rollNo.trim()} is taken by ${holders[0].studentName}.`
}

/** One more than the highest number in the section. "7A" counts as 7. */
export function nextRollNumber(rows: readonly Pick<Seat, 'sectionId' | 'rollNo'>[], sectionId: Uuid): string {
  const numbers = rows
    .filter((row) => row.sectionId === sectionId)
    .map(({ rollNo }) => Number.parseInt(bareRollNo(rollNo), 10))
    .filter((number) => !Number.isNaN(number))
  return String(Math.max(0, ...numbers) + 1)
}
