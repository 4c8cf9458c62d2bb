import type { DateKey } from '../../core/format/dates.ts'
import type { ReportCatalogItem, ReportJob } from '../../data/dashboards/reports.ts'
import type { FieldErrors } from '../../shell/form/useFormValues.ts'

interface ReportCategory {
  id: string
  label: string
  description: string
  modules: readonly string[]
  /** Ids of reports that belong to this category regardless of their module. */
  reportIds: readonly string[]
}

export const STUDENT_REPORT_CATEGORIES: readonly ReportCategory[] = [
  {
    id: 'directory',
    label: 'Directory & enrollment',
    description: 'Student roster export for the institute.',
    modules: ['Students'],
    reportIds: ['students'],
  },
  {
    id: 'attendance',
    label: 'Attendance',
    description: 'Daily, weekly, student, class, and section attendance CSVs.',
    modules: ['Attendance'],
    reportIds: [],
  },
  {
    id: 'exams',
    label: 'Examinations',
    description: 'Published exam marks (optional academic-year filter).',
    modules: ['Marks'],
    reportIds: ['marks'],
  },
  {
    id: 'fees',
    label: 'Fees & dues',
    description: 'Fee ledger and payments for authorized finance roles.',
    modules: ['Fees'],
    reportIds: ['fees'],
  },
  {
    id: 'admissions',
    label: 'Admissions',
    description: 'Application register export.',
    modules: ['Admissions'],
    reportIds: ['admissions'],
  },
]

const categoryOf = (categoryId: string) => STUDENT_REPORT_CATEGORIES.find(({ id }) => id === categoryId)

export const reportCategoryDescription = (categoryId: string) =>
  categoryOf(categoryId)?.description ??
  'Full export catalog. Use Student reports categories for focused student workflows.'

export function filterReportsByCategory(reports: ReportCatalogItem[], categoryId: string) {
  const category = categoryOf(categoryId)
  if (!category) return reports
  return reports.filter(({ id, module }) => category.modules.includes(module) || category.reportIds.includes(id))
}

export const filterReportsByModule = (reports: ReportCatalogItem[], module: string) =>
  module === 'all' ? reports : reports.filter((report) => report.module === module)

export const reportModules = (reports: readonly ReportCatalogItem[]) =>
  [...new Set(reports.flatMap(({ module }) => module ?? []))].sort((a, b) => a.localeCompare(b))

export const isJobOpen = ({ status }: ReportJob) => status === 'queued' || status === 'running'

export function latestJobByReport(jobs: readonly ReportJob[]): ReadonlyMap<string, ReportJob> {
  const oldestFirst = jobs.toSorted((a, b) => Date.parse(a.createdAt) - Date.parse(b.createdAt))
  return new Map(oldestFirst.map((job) => [job.reportId, job]))
}

export interface ExportScope {
  /** Each of the three fields may be empty, which means no limit. */
  fromDate: DateKey
  toDate: DateKey
  academicYearId: string
}

export const exportErrors = ({ fromDate, toDate }: ExportScope): FieldErrors<ExportScope> => ({
  fromDate: Boolean(fromDate && toDate) && fromDate > toDate && 'From date must be on or before To date.',
})

/** From the first day of the current month to today. */
export const defaultExportRange = (today: DateKey) => ({ fromDate: `${today.slice(0, 7)}-01`, toDate: today })
