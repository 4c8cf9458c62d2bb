import type { Uuid } from '../core/api/wireTypes.ts'
import { type DateKey, daysBefore } from '../core/format/dates.ts'
import { admissionCountsQuery } from './admissions.ts'
import { analyticsSummaryQuery } from './analytics.ts'
import { attendanceRegistersQuery } from './attendance.ts'
import { careersQuery } from './careers.ts'
import { complaintsQuery } from './complaints.ts'
import { missingDiariesQuery } from './diary.ts'
import { submittedMarksCountQuery } from './marks.ts'
import { transportEmergenciesQuery } from './transport/transportEmergencies.ts'
import { transportReviewQueueQuery } from './transport/transportReviewQueue.ts'

/** Where Home finds what waits for somebody today. They start before its page has arrived. */
export const attentionQueries = (instituteId: Uuid | null, today: DateKey) => ({
  summary: analyticsSummaryQuery(instituteId),
  emergencies: transportEmergenciesQuery(instituteId),
  reviews: transportReviewQueueQuery(instituteId),
  complaints: complaintsQuery(instituteId),
  admissions: admissionCountsQuery(instituteId),
  careers: careersQuery(instituteId),
  diaries: missingDiariesQuery(instituteId, daysBefore(today, 1)),
  marks: submittedMarksCountQuery(instituteId),
  registers: attendanceRegistersQuery(instituteId, { attendanceDate: today }),
})
