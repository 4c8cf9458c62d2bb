import type { Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { type AdminQuery, adminQueryHook, instituteEnabled } from '../../core/query/useAdminQuery.ts'
import { type AdminLoadResult, loadForInstitute } from '../loading.ts'
import {
  type FeeComponentDto,
  type FeeConcessionDto,
  type FeePlanDto,
  listFeeComponents,
  listFeeConcessions,
  listFeePlans,
} from './fees.ts'

/** The fees of an academic year. The payments have their own query, because they are many. */
export interface FeeRecords {
  plan: FeePlanDto
  components: FeeComponentDto[]
  concessions: FeeConcessionDto[]
}

type FeeRecordsResult = AdminLoadResult<{ records: FeeRecords }, { records: null }>

/** The newest published plan of the year, else its newest draft. */
export function pickFeePlan(plans: FeePlanDto[], academicYearId: Uuid): FeePlanDto | null {
  const candidates = plans.filter((plan) => plan.academicYearId === academicYearId)
  const published = candidates.filter(({ status }) => status === 'published')
  const [first, ...others] = published.length > 0 ? published : candidates
  return first ? others.reduce((newest, plan) => (plan.updatedAt > newest.updatedAt ? plan : newest), first) : null
}

/** The status of the result is "empty" if the year has no fee plan yet. */
export async function loadFeeRecords(instituteId: Uuid | null, academicYearId: Uuid): Promise<FeeRecordsResult> {
  const load = async (id: Uuid) => {
    const plan = pickFeePlan(await listFeePlans({ instituteId: id }), academicYearId)
    if (!plan) return null
    const planId = plan.id
    const [components, concessions] = await Promise.all([listFeeComponents({ planId }), listFeeConcessions({ planId })])
    return { records: { plan, components, concessions } }
  }
  return loadForInstitute(instituteId, { records: null }, load, 'Failed to load fees')
}

/** Disabled until a year is selected. */
export const feeRecordsQuery = (
  instituteId: Uuid | null,
  academicYearId: Uuid | undefined,
): AdminQuery<FeeRecordsResult> => ({
  queryKey: adminQueryKeys.fees(instituteId, academicYearId),
  queryFn: () => loadFeeRecords(instituteId, academicYearId ?? ''),
  enabled: instituteEnabled(instituteId, Boolean(academicYearId)),
  // Do not show another year's amounts while loading, nor let the user change its plan.
  placeholderData: undefined,
})

export const useFeeRecordsQuery = adminQueryHook(feeRecordsQuery)
