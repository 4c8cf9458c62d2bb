import { analytics } from './dashboards/analytics.ts'
import { reports } from './dashboards/reports.ts'
import { teacherPerformance } from './dashboards/teacherPerformance.ts'
import type { Api } from './kit/api.ts'

/** Answers that are worked out from the records of all others. */
export function dashboards(api: Api) {
  analytics(api)
  reports(api)
  teacherPerformance(api)
}
