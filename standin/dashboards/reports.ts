/*
 * Lists the available reports, creates report jobs and hands out their files. The file is written
 * in full when the job is created and kept in the saved run; the states that follow are only
 * worked out from the time that has passed. Every answer about a job therefore goes through
 * `jobOf`, and a download is refused until that function calls the job ready.
 */
import type { ReportCatalogItem, ReportJob } from '../../src/data/dashboards/reports.ts'
import type { Api, Call } from '../kit/api.ts'
import { day, idOf, nullable, text } from '../kit/body.ts'
import { writeCsv } from '../kit/csv.ts'
import { newId } from '../kit/ids.ts'
import { newestFirst } from '../kit/lists.ts'
import { conflict, invalid } from '../kit/refusal.ts'
import { dayOf, now } from '../kit/time.ts'
import * as contents from './contents.ts'

interface Report {
  /**
   * Requests name the report by this id, and the file name begins with it.
   */
  id: string
  name: string
  module: string
  /** Missing if the service cannot create this report yet. */
  contents?: contents.Contents
  /** True if the report is ready at once, because the page that requests it does not wait for a running job. */
  isImmediate?: true
}

/**
 * The catalog shows the reports in this order. A report without contents is listed there as not
 * supported, and a request to create it is refused.
 */
const REPORTS: Report[] = [
  { id: 'students', name: 'Student directory', module: 'Students', contents: contents.students },
  { id: 'attendance-daily', name: 'Daily attendance', module: 'Attendance', contents: contents.attendanceDaily },
  { id: 'attendance-weekly', name: 'Weekly attendance', module: 'Attendance', contents: contents.attendanceWeekly },
  {
    id: 'attendance-student',
    name: 'Attendance by student',
    module: 'Attendance',
    contents: contents.attendanceByStudent,
  },
  { id: 'attendance-class', name: 'Attendance by class', module: 'Attendance', contents: contents.attendanceByClass },
  {
    id: 'attendance-section',
    name: 'Attendance by section',
    module: 'Attendance',
    contents: contents.attendanceBySection,
  },
  { id: 'marks', name: 'Published marks', module: 'Marks', contents: contents.marks },
  { id: 'fees', name: 'Fee payments', module: 'Fees', contents: contents.fees },
  { id: 'admissions', name: 'Applications', module: 'Admissions', contents: contents.admissions },
  { id: 'audit', name: 'Audit log', module: 'Audit' },
  { id: 'leave', name: 'Leave requests', module: 'Leave', contents: contents.leave },
  { id: 'events', name: 'Events', module: 'Events', contents: contents.events },
  { id: 'complaints', name: 'Complaints', module: 'Complaints', contents: contents.complaints },
  {
    id: 'academic-year-records',
    name: 'Academic year records',
    module: 'Academics',
    contents: contents.academicYearRecords,
    isImmediate: true,
  },
]

/**
 * The age at which a job changes from queued to running.
 */
const QUEUED_MS = 1500
/**
 * The age at which a job ends, counted from its creation and not from the end of the queue. A job
 * is thus shown as running for 1500 ms.
 */
const RUNNING_MS = 3000

/** A job's progress is calculated from its age, so each job finishes without a timer. */
export interface ReportRun extends Pick<ReportJob, 'id' | 'reportId' | 'createdAt'> {
  instituteId: string
  /**
   * The age in milliseconds at which the job ends; 0 for a report that is ready at once.
   */
  takesMs: number
  /** The error message with which the job ends, or null. */
  failure: string | null
  /** Returns the file with the data from when the job was created. */
  file: () => string
}

/**
 * Derives the state from the clock without changing the run. With the usual 3000 ms, a job is
 * queued at an age of 1400 ms, running at 2000 ms and ready from 3000 ms on.
 */
function jobOf({ id, reportId, createdAt, takesMs, failure }: ReportRun): ReportJob {
  const age = Date.now() - Date.parse(createdAt)
  const hasEnded = age >= takesMs
  // Calculated from the creation time and not from the current time, so each later request shows
  // the same end.
  const completedAt = hasEnded ? new Date(Date.parse(createdAt) + takesMs).toISOString() : null
  return {
    id,
    reportId,
    status: !hasEnded ? (age < QUEUED_MS ? 'queued' : 'running') : failure ? 'failed' : 'ready',
    createdAt,
    completedAt,
    errorMessage: hasEnded ? failure : null,
    fileName: hasEnded && !failure ? `${reportId}-${dayOf(createdAt)}.csv` : null,
  }
}

/**
 * Refuses a request before anything is written or saved. The institute is read first, because
 * checking the rest of the body needs it.
 */
function create(call: Call): ReportJob {
  const instituteId = call.bodyInstitute()
  const { reportId, ...limits } = call.body(
    {
      reportId: text(),
      fromDate: nullable(day),
      toDate: nullable(day),
      academicYearId: nullable(idOf('academicYears')),
    },
    instituteId,
  )
  const report = REPORTS.find(({ id }) => id === reportId)
  if (!report) throw invalid({ report_id: 'is unknown' })
  if (!report.contents) throw invalid(`The report "${report.name}" cannot be written yet.`)
  // The days are compared as text and only if both are given. Equal days are allowed and cover
  // that one day.
  if (limits.fromDate && limits.toDate && limits.fromDate > limits.toDate)
    throw invalid('The first day lies after the last one.')
  // Written now and not at the download, so records changed in the meantime do not alter the
  // report.
  const file = writeCsv(report.contents({ world: call.world, instituteId, ...limits }))
  return jobOf(
    call.world.reportRuns.save({
      id: newId(),
      instituteId,
      reportId,
      createdAt: now(),
      takesMs: report.isImmediate ? 0 : RUNNING_MS,
      failure: null,
      // Hands out the text that was already written, so each download of a job has the same
      // content.
      file: () => file,
    }),
  )
}

function download(call: Call) {
  const run = call.record(call.world.reportRuns)
  const { status, fileName } = jobOf(run)
  // Refuses queued, running and failed jobs alike. Past this line the file name is not null,
  // because `jobOf` sets it for each job that is ready.
  if (status !== 'ready') throw conflict('This report is not ready.')
  const headers = {
    'content-type': 'text/csv; charset=utf-8',
    'content-disposition': `attachment; filename="${fileName}"`,
  }
  // A response body can be read only once, so each download gets a new response.
  return new Response(run.file(), { headers })
}

export function reports(api: Api) {
  api.get('/reports/catalog', (call) => {
    call.institute()
    return REPORTS.map(
      ({ id, name, module, contents: written }): ReportCatalogItem => ({
        id,
        name,
        module,
        generationSupported: written !== undefined,
      }),
    )
  })
  api.get('/reports/jobs', (call) => {
    const runs = call.records(call.world.reportRuns)
    // The states are worked out while the list is built, so asking again is enough to see a job
    // move on.
    return newestFirst(runs, ({ createdAt }) => createdAt).map(jobOf)
  })
  api.post('/reports/jobs', create)
  api.get('/reports/jobs/:id/download', download)
}
