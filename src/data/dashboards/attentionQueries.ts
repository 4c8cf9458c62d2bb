import type { Uuid } from '../../core/api/wireTypes.ts'
import { type DateKey, daysBefore } from '../../core/format/dates.ts'
import type { PagePath } from '../../core/pages/adminPages.ts'
import { admissionsQuery } from '../admissions/admissions.ts'
import { careersQuery } from '../admissions/careers.ts'
import { submittedMarksCountQuery } from '../assessment/marks.ts'
import { attendanceRegistersQuery } from '../attendance/attendance.ts'
import { complaintsQuery } from '../complaints.ts'
import { missingDiariesQuery } from '../diary.ts'
import { transportEmergenciesQuery } from '../transport/transportEmergencies.ts'
import { transportReviewQueueQuery } from '../transport/transportReviewQueue.ts'
import { analyticsSummaryQuery } from './analytics.ts'

/**
 * The queries for Home's list of open tasks. They start before the code of the page has loaded. A query is disabled if
 * the user may not open the page that it belongs to.
 */
export const attentionQueries = (instituteId: Uuid | null, today: DateKey, isOpen: (page: PagePath) => boolean) => ({
  summary: analyticsSummaryQuery(instituteId, isOpen('/leave')),
  emergencies: transportEmergenciesQuery(instituteId, isOpen('/transport')),
  reviews: transportReviewQueueQuery(instituteId, isOpen('/transport')),
  complaints: complaintsQuery(instituteId, isOpen('/complaints')),
  admissions: admissionsQuery(instituteId, isOpen('/admissions')),
  careers: careersQuery(instituteId, isOpen('/careers')),
  diaries: missingDiariesQuery(instituteId, daysBefore(today, 1), isOpen('/diary')),
  marks: submittedMarksCountQuery(instituteId, isOpen('/marks')),
  registers: attendanceRegistersQuery(instituteId, { attendanceDate: today }, isOpen('/student-attendance')),
})
