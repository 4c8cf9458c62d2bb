import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { ClassAmountsSheet } from '../amounts/ClassAmountsSheet.tsx'
import { useClassAmounts } from '../amounts/useClassAmounts.ts'
import type { FeeViewProps } from '../feeView.tsx'

const COLUMNS = [{ kind: 'transport', head: 'Transport (₹)' }] as const
const KINDS = COLUMNS.map(({ kind }) => kind)

/** The transport fee of each class, unless a section or student has another price. */
export function TransportDefaultsCard(fees: FeeViewProps) {
  const { mayEdit } = fees
  const form = useClassAmounts(fees, KINDS)
  const saveAmounts = (classKey?: string) =>
    form.save({
      classKey,
      done: classKey ? `Class transport default saved for ${classKey}` : 'Class transport defaults saved',
      failed: 'Failed to save transport default',
    })
  const saveAndPublish = () =>
    form.save({ publishes: true, done: 'Transport fees saved & published', failed: 'Failed to save & publish' })

  return (
    <Card className="tv-fee-amounts">
      <CardHeader
        title="Class transport defaults"
        hint="Fallback when no parent agreement · still not linked to stops"
        action={
          mayEdit && (
            <Button type="button" loading={form.busy} onClick={saveAndPublish}>
              Save & publish
            </Button>
          )
        }
      />
      <CardBody>
        <ClassAmountsSheet
          label="Class transport defaults"
          form={form}
          columns={COLUMNS}
          mayEdit={mayEdit}
          onSave={saveAmounts}
        />
      </CardBody>
    </Card>
  )
}
