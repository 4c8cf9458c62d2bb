import { useState } from 'react'
import { counted } from '../../core/format/counted.ts'
import { classIdsForLabel } from '../../data/fees/feeClassLabels.ts'
import { isFeeSnapshotPublished, listFeeClassKeys } from '../../data/fees/feeDues.ts'
import type { FeePublishState } from '../../data/fees/feeSnapshot.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { feeView } from '../feeView.tsx'
import { publishFeePlan, unpublishFeePlan } from '../feeWrites.ts'
import { type ClassScope, ClassScopeFields } from './ClassScopeFields.tsx'
import '../fees.css'

const scopeOf = ({ scope }: FeePublishState): ClassScope =>
  scope.type === 'institute'
    ? { scope: 'institute', picked: [] }
    : { scope: 'classes', picked: [...new Set(scope.classKeys)] }

export const component = feeView(function PublishFeesView({ snapshot, planId, mayEdit, ...classIds }) {
  const toast = useToast()
  const { busy, write } = useWrite('fees')
  /** The unsaved choice. Null shows the published scope, including changes by colleagues. */
  const [chosen, setChosen] = useState<ClassScope | null>(null)
  const choice = chosen ?? scopeOf(snapshot.publish)
  const isPublished = isFeeSnapshotPublished(snapshot)
  const { scope, picked } = choice

  async function publish() {
    if (scope === 'classes' && picked.length === 0) return toast('Select at least one class', 'error')
    const { classIdsByLabel, classIdByLabel } = classIds
    const ids = [...new Set(picked.flatMap((key) => classIdsForLabel(key, classIdsByLabel, classIdByLabel)))]
    if (scope === 'classes' && ids.length === 0) return toast('Select classes with valid class ids', 'error')
    const publication = { publishScope: scope, publishedClassIds: scope === 'classes' ? ids : undefined }
    const isDone = await write(() => publishFeePlan(planId, publication), {
      done: `Fees published for ${scope === 'classes' ? counted(picked.length, 'class', 'classes') : 'entire institute'}`,
      failed: 'Failed to publish fees',
    })
    if (isDone) setChosen(null)
  }

  const revert = () =>
    void write(() => unpublishFeePlan(planId), {
      done: 'Fees set to draft — parents will not see dues until republished',
      failed: 'Failed to unpublish fees',
    })

  return (
    <Card className="tv-fee-amounts">
      <CardHeader
        title="Publish fee structure"
        hint="Parents in Harbelle see amounts only after publish"
        action={isPublished ? <Badge tone="success">Published</Badge> : <Badge tone="warning">Draft</Badge>}
      />
      <CardBody className="tv-stack">
        <fieldset disabled={!mayEdit || busy} className="tv-stack">
          <ClassScopeFields
            label="Publish to"
            classKeys={listFeeClassKeys(snapshot)}
            {...choice}
            onChange={(change) => setChosen({ ...choice, ...change })}
          />
        </fieldset>
        <p className="tv-text-small tv-muted">
          Publishing makes class defaults (and assigned extras) visible to parents. Per-student concessions still apply
          only to that student’s parent account.
        </p>
        {mayEdit ? (
          <div className="tv-btn-group">
            <Button type="button" variant="primary" loading={busy} onClick={() => void publish()}>
              Publish
            </Button>
            {isPublished && (
              <Button type="button" disabled={busy} onClick={revert}>
                Revert to draft
              </Button>
            )}
          </div>
        ) : (
          <p className="tv-text-small tv-muted">Publish and unpublish are not enabled in API read-only mode.</p>
        )}
      </CardBody>
    </Card>
  )
})
