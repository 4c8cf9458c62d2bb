import { ListPlus, Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { formatInr } from '../../core/format/money.ts'
import { listFeeClassKeys } from '../../data/fees/feeDues.ts'
import type { FeeCategory, FeeSnapshot } from '../../data/fees/feeSnapshot.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { type DataColumn, DataTable } from '../../shell/kit/lists/DataTable.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { feeView } from '../feeView.tsx'
import { deleteFeeComponent, publishFeePlan } from '../feeWrites.ts'
import { AddExtraFeeDialog } from './AddExtraFeeDialog.tsx'
import '../fees.css'

interface ExtraRow extends FeeCategory {
  /** The amount in the first class that pays the fee. Undefined if no class pays it. */
  sampleAmount: number | undefined
}

const columns: DataColumn<ExtraRow>[] = [
  { head: 'Name', cell: ({ name }) => <span className="tv-strong">{name}</span>, width: '24%' },
  {
    head: 'Assigned classes',
    cell: ({ assignedToAll, assignedClassKeys }) =>
      assignedToAll ? (
        <Badge tone="success">All classes</Badge>
      ) : (
        <span className="tv-row">
          {[...new Set(assignedClassKeys)].map((classKey) => (
            <span key={classKey} className="tv-class-tag">
              {classKey}
            </span>
          ))}
        </span>
      ),
  },
  {
    head: 'Sample amount',
    cell: ({ sampleAmount }) => (sampleAmount === undefined ? '—' : formatInr(sampleAmount)),
    align: 'right',
    width: '18%',
  },
]

/** The plan's custom fees, each with a sample amount. */
function extraFees(snapshot: FeeSnapshot): ExtraRow[] {
  const [firstClass = ''] = listFeeClassKeys(snapshot)
  return snapshot.categories
    .filter(({ key }) => key === 'custom')
    .map((fee) => {
      const classKey = (!fee.assignedToAll && fee.assignedClassKeys[0]) || firstClass
      return { ...fee, sampleAmount: snapshot.classDefaults.get(classKey)?.[fee.id] }
    })
}

export const component = feeView(function ExtraFeesView(fees) {
  const { snapshot, planId, mayEdit } = fees
  const { busy, write } = useWrite('fees')
  const [isAdding, setIsAdding] = useState(false)
  const rows = extraFees(snapshot)
  const publish = () =>
    void write(() => publishFeePlan(planId, { publishScope: 'institute' }), {
      done: 'Extra fees saved & published',
      failed: 'Failed to save & publish',
    })

  return (
    <Card>
      <CardHeader
        title="Extra fee fields"
        hint="Add custom categories · assign amount and classes"
        action={
          mayEdit && (
            <>
              <Button type="button" disabled={busy} onClick={() => setIsAdding(true)}>
                <Plus aria-hidden="true" /> Add field
              </Button>
              <Button type="button" variant="primary" loading={busy} onClick={publish}>
                Save & publish
              </Button>
            </>
          )
        }
      />
      {rows.length === 0 ? (
        <EmptyState
          icon={<ListPlus />}
          title="No extra fees yet."
          hint="Add fields such as Examination, Lab, or Activity."
        />
      ) : (
        <DataTable label="Extra fees" rows={rows} columns={columns} actions={mayEdit ? removeButton : undefined} />
      )}
      {isAdding && <AddExtraFeeDialog fees={fees} onClose={() => setIsAdding(false)} />}
    </Card>
  )
})

const removeButton = ({ id, name }: FeeCategory) => <RemoveButton id={id} name={name} />

function RemoveButton({ id, name }: Pick<FeeCategory, 'id' | 'name'>) {
  const { busy, write } = useWrite('fees')
  const remove = () =>
    void write(() => deleteFeeComponent(id), { done: `Removed ${name}`, failed: 'Failed to remove extra fee' })
  return (
    <Button type="button" variant="danger" size="sm" loading={busy} aria-label={`Remove ${name}`} onClick={remove}>
      <Trash2 aria-hidden="true" />
    </Button>
  )
}
