import type { SearchSchemaInput } from '@tanstack/react-router'
import {
  ACADEMIC_MANAGEMENT_VIEW_CONFIG,
  ATTENDANCE_VIEW_CONFIG,
  CERTIFICATES_VIEW_CONFIG,
  DOCUMENTS_VIEW_CONFIG,
  FEES_VIEW_CONFIG,
  type RouteViewConfig,
  TRANSPORT_VIEW_CONFIG,
  viewSearch,
} from '../core/pages/searchViews.ts'

type Search = Record<string, unknown>
/** Search values of a link. If a link has no `view`, most rules add the default one. */
type LinkSearch = {
  view?: string
  academicYearId?: string
  status?: string
  student?: string
  templateId?: unknown
} & SearchSchemaInput

/**
 * Returns a rule that replaces a missing or invalid `view` by the default one, and keeps the other search values, such
 * as list filters.
 */
const viewRule =
  <View extends string>(config: RouteViewConfig<View>) =>
  (search: LinkSearch) => ({ ...search, ...viewSearch(search, config) })

interface EnrollmentsSearch {
  academicYearId?: string
  classId?: string
  sectionId?: string
  status?: string
  q?: string | number
}

interface NotificationsSearch {
  tab?: 'broadcast' | 'inbox'
  /** `q`, `date` and `category` are filters of the inbox. */
  q?: string | number
  date?: string
  category?: string
}

interface TimetableSearch {
  id?: unknown
  q?: string | number
  createGrade?: unknown
  createSection?: unknown
  openCreate?: true
}

const filledText = (value: unknown) => (typeof value === 'string' && value.trim() ? value.trim() : undefined)

/** The router parses a text of digits, such as a roll number, as a number. */
const searchText = (q: unknown) => (typeof q === 'number' ? q : filledText(q))

/**
 * Validates the search values of each page. The router keeps values that a rule leaves out, so an invalid one has to
 * become undefined to disappear from the URL.
 */
export const searchRules = {
  any: (search: Search) => search,
  transport: viewRule(TRANSPORT_VIEW_CONFIG),
  fees: viewRule(FEES_VIEW_CONFIG),
  academicManagement: viewRule(ACADEMIC_MANAGEMENT_VIEW_CONFIG),
  documents: viewRule(DOCUMENTS_VIEW_CONFIG),
  templates: viewRule(CERTIFICATES_VIEW_CONFIG),

  /** Unlike the rules above, adds no `view` when the URL has none. */
  attendance: ({ view, ...filters }: LinkSearch): LinkSearch & { view?: 'monitor' | 'reports' | 'analytics' } =>
    view ? { ...filters, ...viewSearch({ view }, ATTENDANCE_VIEW_CONFIG) } : filters,

  notifications: ({ tab, ...search }: Search): NotificationsSearch => ({
    tab: tab === 'broadcast' || tab === 'inbox' ? tab : undefined,
    q: searchText(search.q),
    date: filledText(search.date),
    category: filledText(search.category),
  }),

  enrollments: ({ q, ...search }: Search): EnrollmentsSearch => ({
    academicYearId: filledText(search.academicYearId),
    classId: filledText(search.classId),
    sectionId: filledText(search.sectionId),
    status: filledText(search.status),
    q: searchText(q),
  }),

  timetable: (search: Search): TimetableSearch => ({
    id: search.id || undefined,
    q: searchText(search.q),
    createGrade: search.createGrade || undefined,
    createSection: search.createSection || undefined,
    openCreate: search.openCreate === true || search.openCreate === 'true' ? true : undefined,
  }),
}
