import type { Api } from './kit/api.ts'
import { analytics } from './reportsHome/analytics.ts'
import { reports } from './reportsHome/reports.ts'
import { teacherPerformance } from './reportsHome/teacherPerformance.ts'

/** Answers that are worked out from the records of all others. */
export function reportsHome(api: Api) {
  analytics(api)
  reports(api)
  teacherPerformance(api)
}
