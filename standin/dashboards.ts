import { analytics } from './dashboards/analytics.ts'
import { reports } from './dashboards/reports.ts'
import { teacherPerformance } from './dashboards/teacherPerformance.ts'
import type { Api } from './kit/api.ts'

/** Analytics, reports and ratings, calculated from all other records. */
export function dashboards(api: Api) {
  analytics(api)
  reports(api)
  teacherPerformance(api)
}
