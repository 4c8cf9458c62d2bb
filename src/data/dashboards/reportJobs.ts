/*
 * Starts report jobs and downloads the files they produce. The id of a job is what links the two
 * steps. Ids are checked before a request is sent.
 */
import { getAdminApiClient } from '../../core/api/admin.ts'
import { toWire } from '../../core/api/changes.ts'
import { UPLOAD_TIMEOUT_MS } from '../../core/api/client.ts'
import { optionalUuid, requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { withCsvMark } from '../../core/files/csv.ts'
import type { DateKey } from '../../core/format/dates.ts'
import type { ReportJob } from './reports.ts'

interface ReportJobInput {
  instituteId: Uuid
  reportId: string
  fromDate?: DateKey | null
  toDate?: DateKey | null
  academicYearId?: Uuid | null
}

/** Asks the service to write a report. Not queued offline, because the user wants the file now, with today's data. */
export async function createReportJob(input: ReportJobInput, client = getAdminApiClient()) {
  // The fields after the spread replace those of the input, so their order matters. An empty date,
  // as from a cleared field, is sent as null, and so is a missing academic year.
  const body = toWire({
    ...input,
    instituteId: requireUuid(input.instituteId, 'institute_id'),
    fromDate: input.fromDate || null,
    toDate: input.toDate || null,
    academicYearId: optionalUuid(input.academicYearId, 'academic_year_id') ?? null,
  })
  return client.post<ReportJob>('/api/v1/reports/jobs', body, { skipOfflineQueue: true })
}

export async function downloadReportJob(jobId: Uuid, client = getAdminApiClient()) {
  const path = `/api/v1/reports/jobs/${requireUuid(jobId, 'job_id')}/download`
  // Uses the time limit for uploads, passed explicitly for this request.
  const { blob, fileName } = await client.download(path, { timeoutMs: UPLOAD_TIMEOUT_MS })
  // If the response names no file, the job's id makes up the name.
  return { blob: await withCsvMark(blob), fileName: fileName ?? `report-${jobId}.csv` }
}
