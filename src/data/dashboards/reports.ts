/*
 * Loads the reports that can be requested, together with the jobs already started for an
 * institute. The catalog is read first and decides the outcome: if it fails, the whole load fails.
 * The jobs are read afterwards, and a failure there is turned into a message beside the catalog.
 * The query and its hook at the end wrap this load.
 */
import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { type AdminLoadResult, loadForInstitute, toLoadFailure } from '../loading.ts'

export interface ReportCatalogItem {
  /** "students" */
  id: string
  name: string
  module: string
  /** False: the service cannot write this report yet. */
  generationSupported: boolean
}

export interface ReportJob {
  id: Uuid
  reportId: string
  status: 'queued' | 'running' | 'ready' | 'failed'
  createdAt: IsoTime
  completedAt: IsoTime | null
  errorMessage: string | null
  fileName: string | null
}

/**
 * Both lists take the institute in the same way. An invalid id throws here, before a request is
 * made.
 */
const reportsPath = (list: string, instituteId: Uuid) =>
  withQuery(`/api/v1/reports/${list}`, { institute_id: requireUuid(instituteId, 'institute_id') })

async function getReportsCatalog(instituteId: Uuid, client = getAdminApiClient()) {
  return client.get<ReportCatalogItem[]>(reportsPath('catalog', instituteId))
}

async function listReportJobs(instituteId: Uuid, client = getAdminApiClient()) {
  return client.get<ReportJob[]>(reportsPath('jobs', instituteId))
}

interface ReportsPayload {
  items: ReportCatalogItem[]
  jobs: ReportJob[]
  /** Set if the jobs could not be read. Reports can then be selected, but not downloaded. */
  jobsErrorMessage: string | null
}
type ReportsResult = AdminLoadResult<ReportsPayload>

/**
 * Does not reject when the request fails: the error becomes `jobsErrorMessage` with an empty list.
 * A null message therefore tells "no jobs yet" from "jobs could not be read".
 */
async function readJobs(instituteId: Uuid): Promise<Omit<ReportsPayload, 'items'>> {
  try {
    return { jobs: await listReportJobs(instituteId), jobsErrorMessage: null }
  } catch (error) {
    return { jobs: [], jobsErrorMessage: toLoadFailure(error, 'Failed to load report jobs').errorMessage }
  }
}

export async function loadReportsCatalog(instituteId: Uuid | null): Promise<ReportsResult> {
  // Has the same shape as a loaded result, so callers can read the lists without checking for
  // null.
  const nothing: ReportsPayload = { items: [], jobs: [], jobsErrorMessage: null }
  const load = async (id: Uuid) => {
    const items = await getReportsCatalog(id)
    // The jobs are requested only after a catalog with at least one report has arrived. An empty
    // catalog gives null, and the second request is saved.
    return items.length > 0 ? { items, ...(await readJobs(id)) } : null
  }
  return loadForInstitute(instituteId, nothing, load, 'Failed to load reports')
}

export const reportsQuery = instituteQuery(adminQueryKeys.reports, loadReportsCatalog)

export const useReportsCatalogQuery = adminQueryHook(reportsQuery)
