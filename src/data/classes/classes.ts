/*
 * Reads classes and sections from the admin API and joins them into the rows and details that
 * screens show. The loaders fetch the records and the staff, look up the class of each section by
 * id, and build the labels from both. List rows are sorted last, because their order is worked out
 * from the finished labels. Staff is optional throughout: a failed staff request costs the teacher
 * names but not the sections. The queries and hooks at the end wrap these loaders for use in
 * components.
 */
import { getAdminApiClient } from '../../core/api/admin.ts'
import { optionalUuid, requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { ActiveStatus, IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import { inNumericOrder } from '../../core/format/inNumericOrder.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import type { MaybePartial } from '../../core/query/result.ts'
import { adminQueryHook, instituteQuery, recordQuery } from '../../core/query/useAdminQuery.ts'
import { listTimetableAssignments, withoutFormerTeachers } from '../academics/teacherAssignments.ts'
import { type ById, byId } from '../byId.ts'
import { codeOrName, nameOrCode } from '../entityLabel.ts'
import { type AdminListResult, type AdminLoadResult, loadMappedList, requireList, rowsOrNull } from '../loading.ts'
import { loadTeachersDirectory } from '../people/teachers.ts'
import { loadRecord, ownRecord } from '../recordLoading.ts'
import {
  classDisplayLabel,
  classSortKey,
  compactSectionCode,
  inClassOrder,
  normalizeClassKey,
  normalizeSectionCode,
  sectionSortKey,
} from './classNames.ts'
import { applyClassTeacherLabels, type SectionStaffing, summarizeSectionStaffing } from './sectionStaffing.ts'

/** One level of one academic year. */
export interface ClassDto {
  id: Uuid
  instituteId: Uuid
  academicYearId: Uuid
  /** "Class 10" */
  name: string
  /** "CLASS-10" */
  code: string
  sortOrder: number
  status: ActiveStatus
  createdAt: IsoTime
  updatedAt: IsoTime
}

export interface SectionDto {
  id: Uuid
  instituteId: Uuid
  academicYearId: Uuid
  classId: Uuid
  /** "A", "ROSE" */
  name: string
  /**
   * Can repeat the class or the word "Sec", as in "10A" or "Sec A"; `sectionLabelOf` shortens it
   * for display.
   */
  code: string
  capacity: number | null
  room: string | null
  sortOrder: number
  status: ActiveStatus
  classTeacherId: Uuid | null
  createdAt: IsoTime
  updatedAt: IsoTime
}

/** A section with its class: what screens call a class. */
export interface ClassSectionListItem {
  /** Id of the section. */
  id: Uuid
  /** "Class 10 · Sec A" */
  name: string
  sectionStatus: ActiveStatus
  /** Id of the class. */
  levelId: Uuid
  academicYearId: Uuid
  /**
   * The trimmed code of the class or, if it has none, the class label. Sorting falls back to it
   * when the name gives no class key.
   */
  timetableGrade: string
  section: string
  /**
   * A name, a summary such as "2 teachers", or "—" when no teacher is known.
   */
  teacher: string
  /**
   * 0 also stands for a section whose capacity is not set.
   */
  capacity: number
  room: string
  /** Teacher names by subject id. */
  subjectTeacherAssignments: Record<Uuid, string>
}

export interface ClassSectionDetailItem extends ClassSectionListItem {
  instituteId: Uuid
  /**
   * The same id as `levelId`; both are copied from the section.
   */
  classId: Uuid
  classCode: string
  classStatus: ActiveStatus
  updatedAt: IsoTime
  classTeacherId: Uuid | null
}

interface ClassFilter {
  instituteId: Uuid
  academicYearId?: Uuid
  status?: string
}

interface SectionFilter extends ClassFilter {
  classId?: Uuid
}

export async function listClasses({ instituteId, academicYearId, status }: ClassFilter, client = getAdminApiClient()) {
  // The local names are the query parameters themselves, passed on by shorthand, so renaming a
  // variable here or in `listSections` changes the request.
  const institute_id = requireUuid(instituteId, 'institute_id')
  const academic_year_id = optionalUuid(academicYearId, 'academic_year_id')
  return client.get<ClassDto[]>(withQuery('/api/v1/classes', { institute_id, academic_year_id, status }))
}

async function getClass(classId: Uuid, client = getAdminApiClient()) {
  return client.get<ClassDto>(`/api/v1/classes/${requireUuid(classId, 'class_id')}`)
}

export async function listSections(
  { instituteId, classId, academicYearId, status }: SectionFilter,
  client = getAdminApiClient(),
) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  const class_id = optionalUuid(classId, 'class_id')
  const academic_year_id = optionalUuid(academicYearId, 'academic_year_id')
  return client.get<SectionDto[]>(withQuery('/api/v1/sections', { institute_id, academic_year_id, class_id, status }))
}

async function getSection(sectionId: Uuid, client = getAdminApiClient()) {
  return client.get<SectionDto>(`/api/v1/sections/${requireUuid(sectionId, 'section_id')}`)
}

/** The classes and sections of one year or of all years. */
export interface ClassRecords {
  classes: ClassDto[]
  sections: SectionDto[]
}

/** Used while classes are loading, or when they could not be read. */
export const NO_CLASSES: ClassRecords = { classes: [], sections: [] }

/**
 * Without a year, both lists come back empty rather than complete, because no record has an
 * undefined `academicYearId`.
 */
export function classesOfYear({ classes, sections }: ClassRecords, yearId: Uuid | undefined): ClassRecords {
  const isOfYear = ({ academicYearId }: ClassDto | SectionDto) => academicYearId === yearId
  return { classes: classes.filter(isOfYear), sections: sections.filter(isOfYear) }
}

/**
 * Both requests get the same filter, but `listClasses` does not use `classId`, so asking for the
 * sections of one class does not narrow the classes. `status` goes to both requests, so a section
 * can be listed while its class is not; it is then labelled "Class".
 */
export async function listClassesAndSections(filter: SectionFilter, client = getAdminApiClient()) {
  const [sections, classes] = await Promise.all([listSections(filter, client), listClasses(filter, client)])
  return { sections, classes }
}

/**
 * Falls back in steps: the display label, then the raw name or code if the display label is empty,
 * then plain "Class" if the class is unknown or has neither.
 */
export function classLabelForSection(section: { classId: Uuid }, classesById: ById<ClassDto>): string {
  const name = nameOrCode(classesById.get(section.classId))
  return name ? classDisplayLabel(name) || name : 'Class'
}

/** "a", "10A" and "Sec A" are shown as "A". Other letters stay, because "EM-A" and "TM-A" are two sections. */
function sectionLabelOf(section: SectionDto): string {
  const code = codeOrName(section)
  const label = normalizeSectionCode(code)
  // Holds what the short label drops from the code: "10" for "10A". If the label is empty,
  // `slice(0, -0)` gives an empty string, so nothing counts as left out. The longest word is tried
  // first in the pattern; otherwise "SECTION" would lose only "SEC" and the remaining letters
  // would look like part of the name.
  const leftOut = compactSectionCode(code)
    .slice(0, -label.length)
    .replace(/^(SECTION|SECT|SEC)/, '')
  // Letters left over mean that the short label would hide a difference, so "EM-A" is shown whole.
  // Digits alone, as in "10A", only repeat the class, so "A" is enough.
  return /[A-Z]/.test(leftOut) ? code.toUpperCase() : label || '—'
}

/** "Class 10 · Sec A" */
export const sectionName = (section: SectionDto, classesById: ById<ClassDto>) =>
  classSectionLabel(classLabelForSection(section, classesById), sectionLabelOf(section))

/**
 * Fills gaps with display values, so the row has no nulls: "—" for a blank room or an unknown
 * teacher, 0 for a missing capacity. Without `staffing`, the teacher is "—" and the subject
 * teachers are an empty record.
 */
export function sectionDtoToListItem(
  section: SectionDto,
  classesById: ById<ClassDto>,
  staffing?: SectionStaffing,
): ClassSectionListItem {
  const classLabel = classLabelForSection(section, classesById)
  const sectionLabel = sectionLabelOf(section)
  return {
    id: section.id,
    name: sectionName(section, classesById),
    sectionStatus: section.status,
    levelId: section.classId,
    academicYearId: section.academicYearId,
    timetableGrade: classesById.get(section.classId)?.code?.trim() || classLabel,
    section: sectionLabel,
    teacher: staffing?.teachersBySection[section.id] ?? '—',
    capacity: section.capacity ?? 0,
    room: section.room?.trim() || '—',
    subjectTeacherAssignments: staffing?.subjectTeacherBySection[section.id] ?? {},
  }
}

/**
 * Compares two classes for sorting. The institute's own `sortOrder` only decides between classes whose names have the
 * same number, or no number.
 */
export const compareClasses = (a: ClassDto, b: ClassDto): number =>
  classSortKey(nameOrCode(a)) - classSortKey(nameOrCode(b)) ||
  (a.sortOrder ?? 0) - (b.sortOrder ?? 0) ||
  inClassOrder(nameOrCode(a), nameOrCode(b)) ||
  inNumericOrder(a.id, b.id)

/**
 * Each step decides only when the one before returns 0. Text order comes last and separates
 * sections that share a sort key.
 */
function compareClassSections(a: { className: string; section: string }, b: typeof a): number {
  return (
    inClassOrder(a.className, b.className) ||
    sectionSortKey(a.section) - sectionSortKey(b.section) ||
    inNumericOrder(a.section, b.section)
  )
}

function sortClassSectionListItems(rows: readonly ClassSectionListItem[]): ClassSectionListItem[] {
  // Recovers the class from the finished name by cutting off the final section part: "MPC · 1st
  // Year · Sec A" becomes "MPC · 1st Year". A change to the wording of `classSectionLabel` must be
  // repeated in this pattern, or the section stays in the class name.
  const place = ({ name, timetableGrade, section }: ClassSectionListItem) => {
    const className = name.replace(/ · Sec [^·]*$/, '')
    return { className: normalizeClassKey(className) ? className : timetableGrade, section }
  }
  // `toSorted` returns a new array, so the caller's rows keep their order.
  return rows.toSorted((a, b) => compareClassSections(place(a), place(b)))
}

/**
 * Gives one row for each section, even if its class is missing from `classes`. The class list only
 * supplies labels and does not filter.
 */
export function sectionDtosToListItems(
  sections: SectionDto[],
  classes: ClassDto[],
  staffing?: SectionStaffing,
): ClassSectionListItem[] {
  requireList(sections, 'Sections')
  requireList(classes, 'Classes')
  const classesById = byId(classes)
  return sortClassSectionListItems(sections.map((section) => sectionDtoToListItem(section, classesById, staffing)))
}

/**
 * Builds on the list row, so list and detail show the same name and teacher. The one-entry map is
 * keyed by the section's `classId`, the key under which the label functions look up the class.
 */
function sectionDtoToDetailItem(
  section: SectionDto,
  level: ClassDto,
  staffing?: SectionStaffing,
): ClassSectionDetailItem {
  return {
    ...sectionDtoToListItem(section, new Map([[section.classId, level]]), staffing),
    instituteId: section.instituteId,
    classId: section.classId,
    classCode: level.code?.trim() || '—',
    classStatus: level.status,
    updatedAt: section.updatedAt,
    classTeacherId: section.classTeacherId ?? null,
  }
}

/** Reads who teaches in the sections. If a request fails, sections are shown without teachers. */
async function readStaff(instituteId: Uuid, sectionId?: Uuid) {
  const [knownAssignments, knownTeachers] = await Promise.all([
    rowsOrNull(listTimetableAssignments({ instituteId, sectionId, status: 'active' })),
    rowsOrNull(loadTeachersDirectory(instituteId)),
  ])
  // The fallback lists get names of their own because `isPartial` still needs the nulls: null
  // means that the request failed, while an empty list is a real answer.
  const [assignments, teachers] = [knownAssignments ?? [], knownTeachers ?? []]
  // A blank display name gives way to the employee id, and a blank employee id to "Teacher", so no
  // teacher in the map has an empty name.
  const names = new Map(
    teachers.map(({ id, displayName, employeeId }) => [id, displayName?.trim() || employeeId?.trim() || 'Teacher']),
  )
  const summary = summarizeSectionStaffing(withoutFormerTeachers(assignments, names), names)
  return {
    isPartial: !knownAssignments || !knownTeachers,
    // Handed out as a function because the class teacher labels need sections and classes, which
    // callers may still be loading while the staff is read.
    staffOf: (sections: SectionDto[], classes: ClassDto[]) =>
      applyClassTeacherLabels(summary, sections, classes, teachers),
  }
}

type ClassSectionResult = AdminLoadResult<{ section: ClassSectionDetailItem }, { section: null }>

export async function loadClassesList(
  instituteId: Uuid | null,
): Promise<AdminListResult<ClassSectionListItem> & MaybePartial> {
  // Set from inside the mapping callback, because the callback's return value has room only for
  // the rows. It stays false if the callback does not run.
  let isPartial = false
  const list = await loadMappedList(
    instituteId,
    (id) => Promise.all([listClassesAndSections({ instituteId: id }), readStaff(id)]),
    ([{ sections, classes }, staff]) => {
      isPartial = staff.isPartial
      return sectionDtosToListItems(sections, classes, staff.staffOf(sections, classes))
    },
    'Failed to load classes',
  )
  return { ...list, isPartial }
}

export async function loadClassSectionDetail(
  sectionId: Uuid | null,
  activeInstituteId: Uuid | null,
): Promise<ClassSectionResult> {
  return loadRecord('Section', sectionId, { section: null }, async (id) => {
    // The section has to be read first, since its class id and institute id are the input of the
    // next two requests. `ownRecord` compares it with the active institute before those requests
    // start.
    const section = ownRecord(await getSection(id), activeInstituteId)
    // A failed class request fails the whole detail, while a failed staff request only leaves out
    // teacher names. Passing `id` narrows the assignments to this section, but the teachers are
    // still read for the whole institute.
    const [level, { staffOf }] = await Promise.all([getClass(section.classId), readStaff(section.instituteId, id)])
    return { section: sectionDtoToDetailItem(section, level, staffOf([section], [level])) }
  })
}

/** The class and section records without the names of teachers, for select fields. */
export const classCatalogueQuery = instituteQuery(adminQueryKeys.catalogClasses, async (id) => {
  const { classes, sections } = await listClassesAndSections({ instituteId: id ?? '' })
  // Only the classes are sorted; the sections keep the order in which the service returned them.
  return { classes: classes.toSorted(compareClasses), sections }
})

export const classesQuery = instituteQuery(adminQueryKeys.classes, loadClassesList)

export const classSectionQuery = recordQuery(adminQueryKeys.classSection, loadClassSectionDetail)

export const useCatalogClassesQuery = adminQueryHook(classCatalogueQuery)
export const useClassesListQuery = adminQueryHook(classesQuery)
export const useClassSectionDetailQuery = adminQueryHook(classSectionQuery)
