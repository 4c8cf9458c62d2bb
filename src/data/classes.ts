/*
 * Describes class and section records as the API returns them, and reads them by id or as filtered
 * lists. A section refers to its class by `classId`, yet carries its own institute and year, so
 * sections can be listed without a class. List filters go through the id checks, take the
 * snake_case names of the query and reach the client by way of `withQuery`.
 */
import { getAdminApiClient } from '../core/api/admin.ts'
import { optionalUuid, requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { ActiveStatus, IsoTime, Uuid } from '../core/api/wireTypes.ts'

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
  code: string
  capacity: number | null
  room: string | null
  sortOrder: number
  status: ActiveStatus
  classTeacherId: Uuid | null
  createdAt: IsoTime
  updatedAt: IsoTime
}

export interface ClassFilter {
  /**
   * The one required filter: each list belongs to a single institute.
   */
  instituteId: Uuid
  academicYearId?: Uuid
  status?: string
}

export interface SectionFilter extends ClassFilter {
  classId?: Uuid
}

export async function listClasses({ instituteId, academicYearId, status }: ClassFilter, client = getAdminApiClient()) {
  // The local names are snake_case because the shorthand object below turns them into the query's
  // keys.
  const institute_id = requireUuid(instituteId, 'institute_id')
  const academic_year_id = optionalUuid(academicYearId, 'academic_year_id')
  return client.get<ClassDto[]>(withQuery('/api/v1/classes', { institute_id, academic_year_id, status }))
}

export async function getClass(classId: Uuid, client = getAdminApiClient()) {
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

export async function getSection(sectionId: Uuid, client = getAdminApiClient()) {
  return client.get<SectionDto>(`/api/v1/sections/${requireUuid(sectionId, 'section_id')}`)
}

export async function listClassesAndSections(filter: SectionFilter, client = getAdminApiClient()) {
  // Both requests start together, and if either fails the whole call rejects. `listClasses`
  // doesn't read `classId`, so a filter for one class narrows the sections but still returns the
  // other classes.
  const [sections, classes] = await Promise.all([listSections(filter, client), listClasses(filter, client)])
  return { sections, classes }
}
