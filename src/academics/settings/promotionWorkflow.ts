import type { Uuid } from '../../core/api/wireTypes.ts'
import {
  getInstituteSettings,
  type InstituteSettingsDto,
  updateInstituteSettings,
} from '../../core/institute/records.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { DEFAULT_PROMOTION_WORKFLOW, type PromotionWorkflow } from '../../data/academics/academicYears.ts'
import type { DescribedOption } from '../../data/attendance/attendanceWords.ts'
import { type AdminLoadResult, loadForInstitute } from '../../data/loading.ts'

export const PROMOTION_WORKFLOW_OPTIONS: readonly DescribedOption<PromotionWorkflow>[] = [
  {
    value: 'before_result',
    label: 'Promote Before Result Publication',
    description: 'Allow promotion decisions before final results are published.',
  },
  {
    value: 'after_result',
    label: 'Promote After Result Publication',
    description: 'Promote only after results are published for the current year.',
  },
]

const normalizePromotionWorkflow = (value: unknown) =>
  PROMOTION_WORKFLOW_OPTIONS.find((option) => option.value === value)?.value ?? DEFAULT_PROMOTION_WORKFLOW

const workflowIn = (settings: InstituteSettingsDto['settings'] | undefined) => ({
  workflow: normalizePromotionWorkflow(settings?.promotionWorkflow),
})

type WorkflowResult = AdminLoadResult<{ workflow: PromotionWorkflow }, { workflow: null }>

async function loadPromotionWorkflow(instituteId: Uuid | null): Promise<WorkflowResult> {
  const load = async (id: Uuid) => workflowIn((await getInstituteSettings(id)).settings)
  return loadForInstitute(instituteId, { workflow: null }, load, 'Failed to load institute settings.')
}

export const promotionWorkflowQuery = instituteQuery(
  (instituteId) => adminQueryKeys.instituteProfile(instituteId, 'promotion-workflow'),
  loadPromotionWorkflow,
  { staleTime: 0 },
)

export const usePromotionWorkflowQuery = adminQueryHook(promotionWorkflowQuery)

export async function savePromotionWorkflow(instituteId: Uuid, promotionWorkflow: PromotionWorkflow) {
  const saved = await updateInstituteSettings(instituteId, { settings: { promotionWorkflow } })
  return workflowIn(saved.settings ?? { promotionWorkflow })
}
