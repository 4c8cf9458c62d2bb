/*
 * Adds two report runs from past days, one that succeeded and one that failed.
 */
import { students } from '../dashboards/contents.ts'
import type { ReportRun } from '../dashboards/reports.ts'
import { writeCsv } from '../kit/csv.ts'
import { addDays, timeOn, today } from '../kit/time.ts'
import type { World } from '../world.ts'
import { NEEMGROVE as place } from './place.ts'

export function addReports(world: World) {
  const { instituteId } = place
  const everything = { world, instituteId, fromDate: null, toDate: null, academicYearId: null }
  const run = (reportId: string, daysAgo: number, end: Pick<ReportRun, 'failure' | 'file'>) =>
    world.reportRuns.add({
      id: place.id(`report/${reportId}`),
      instituteId,
      reportId,
      createdAt: timeOn(addDays(today(), -daysAgo), '15:40'),
      takesMs: 3000,
      ...end,
    })
  // The CSV is built when `file` is called, so it shows the students at that moment, not those
  // present when the run was added.
  run('students', 3, { failure: null, file: () => writeCsv(students(everything)) })
  run('fees', 2, { failure: 'The service was restarted while the report was written.', file: () => '' })
}
