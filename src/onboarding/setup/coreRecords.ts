import type { QueryClient } from '@tanstack/react-query'
import { getAdminApiClient } from '../../core/api/admin.ts'
import { fetchCursorPage, pagePath } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { ADMIN_CACHE_TTL_MS } from '../../core/query/memoryCache.ts'
import { fetchAdminQuery } from '../../core/query/useAdminQuery.ts'
import { type AcademicYearListItem, academicYearsQuery } from '../../data/academics/academicYears.ts'
import { subjectCatalogueQuery } from '../../data/academics/subjects.ts'
import { classCatalogueQuery } from '../../data/classes/classes.ts'

/** Years, classes and subjects, read through the query cache that the pages share. */
export const readCatalogue = (instituteId: Uuid, client: QueryClient) => ({
  years: fetchAdminQuery(client, academicYearsQuery(instituteId), ADMIN_CACHE_TTL_MS),
  classes: fetchAdminQuery(client, classCatalogueQuery(instituteId), ADMIN_CACHE_TTL_MS),
  subjects: fetchAdminQuery(client, subjectCatalogueQuery(instituteId), ADMIN_CACHE_TTL_MS),
})

export const isCurrentYear = ({ status }: AcademicYearListItem) => status === 'active' || status === 'upcoming'

/**
 * Whether the institute has the records of all core steps. Loads only one person of each kind, because a full count
 * would load everyone.
 */
export async function hasAllCoreRecords(instituteId: Uuid, client: QueryClient): Promise<boolean> {
  const catalogue = readCatalogue(instituteId, client)
  const firstOf = (people: string) =>
    fetchCursorPage(getAdminApiClient(), pagePath(`/api/v1/${people}`, instituteId, { limit: 1 }))
  const [years, { classes, sections }, subjects, ...people] = await Promise.all([
    catalogue.years,
    catalogue.classes,
    catalogue.subjects,
    firstOf('teachers'),
    firstOf('students'),
    firstOf('parents'),
  ])
  const lists = [years.items.filter(isCurrentYear), classes, sections, subjects, ...people.map(({ items }) => items)]
  return lists.every((list) => list.length > 0)
}
