import { useQueryClient } from '@tanstack/react-query'
import { useRef, useState } from 'react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import type { PromotionWorkflow } from '../../data/academics/academicYears.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { useRecord } from '../../shell/kit/useRecord.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { OptionCardGroup } from '../OptionCardGroup.tsx'
import {
  PROMOTION_WORKFLOW_OPTIONS,
  promotionWorkflowQuery,
  savePromotionWorkflow,
  usePromotionWorkflowQuery,
} from './promotionWorkflow.ts'
import { SettingsStatus } from './SettingsStatus.tsx'

const TEXTS = {
  loading: 'Loading institute settings…',
  needsInstitute: 'Select an institute to manage promotion workflow.',
  forbidden: 'Unable to load institute settings.',
  error: 'Failed to load institute settings.',
  empty: '',
}

export function PromotionWorkflowCard() {
  const cache = useQueryClient()
  const { activeInstituteId } = useInstituteContext()
  const record = useRecord(usePromotionWorkflowQuery(activeInstituteId))
  const { busy, write } = useWrite('institute')
  /** The choice being saved, shown as selected until the service responds. */
  const [sent, setSent] = useState<PromotionWorkflow | null>(null)

  /** The latest choice made while a save is running; saved next. */
  const next = useRef<PromotionWorkflow | null>(null)

  async function choose(workflow: PromotionWorkflow) {
    if (!activeInstituteId) return
    setSent(workflow)
    next.current = workflow
    if (busy) return
    while (next.current) {
      const chosen = next.current
      next.current = null
      const save = async () => {
        const saved = await savePromotionWorkflow(activeInstituteId, chosen)
        const { queryKey } = promotionWorkflowQuery(activeInstituteId)
        cache.setQueryData(queryKey, { ...saved, status: 'ready', errorMessage: null })
      }
      await write(save, { done: 'Promotion workflow saved', failed: 'Failed to save promotion workflow' })
    }
    setSent(null)
  }

  return (
    <Card>
      <CardHeader title="Promotion workflow" hint="When students may be promoted relative to result publication" />
      <CardBody className="tv-stack">
        {record.workflow ? (
          <>
            <OptionCardGroup
              label={<span className="tv-visually-hidden">Promotion workflow</span>}
              options={PROMOTION_WORKFLOW_OPTIONS}
              value={sent ?? record.workflow}
              onChange={(workflow) => void choose(workflow)}
            />
            <p role="status" className="tv-muted tv-text-small">
              Saved to institute settings{busy && ' · saving…'}.
            </p>
          </>
        ) : (
          <SettingsStatus state={record} texts={TEXTS} lines={3} />
        )}
      </CardBody>
    </Card>
  )
}
