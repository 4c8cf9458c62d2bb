import { School } from 'lucide-react'
import { formatInr } from '../../core/format/money.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { feeView } from '../feeView.tsx'
import { ClassAmountsSheet } from './ClassAmountsSheet.tsx'
import { useClassAmounts } from './useClassAmounts.ts'

const COLUMNS = [
  { kind: 'tuition', head: 'Tuition' },
  { kind: 'books', head: 'Books' },
] as const
const KINDS = COLUMNS.map(({ kind }) => kind)

export const component = feeView(function ClassFeesView(fees) {
  const { mayEdit } = fees
  const form = useClassAmounts(fees, KINDS)
  const { classKeys, values, busy, save } = form
  const [sample] = classKeys

  const saveAmounts = (classKey?: string) =>
    save({
      classKey,
      done: classKey ? `Tuition & books saved for ${classKey}` : 'Class tuition & books saved',
      failed: 'Failed to save class fees',
    })
  const saveAndPublish = () =>
    save({ publishes: true, done: 'Class fees saved & published', failed: 'Failed to save & publish' })

  if (!sample) {
    return (
      <Card>
        <EmptyState icon={<School />} title="No classes found. Add classes in the Classes module first." />
      </Card>
    )
  }
  return (
    <Card className="tv-fee-amounts">
      <CardHeader
        title="Class fees"
        hint={mayEdit ? 'Default tuition and books per class' : 'View-only tuition and books'}
        action={
          mayEdit && (
            <>
              <Button type="button" disabled={busy} onClick={() => saveAmounts()}>
                Save all
              </Button>
              <Button type="button" variant="primary" loading={busy} onClick={saveAndPublish}>
                Save & publish
              </Button>
            </>
          )
        }
      />
      <CardBody className="tv-stack tv-stack--tight">
        <ClassAmountsSheet label="Class fees" form={form} columns={COLUMNS} mayEdit={mayEdit} onSave={saveAmounts} />
        <p className="tv-text-small tv-muted">
          Amounts shown in INR · sample row total{' '}
          {formatInr(KINDS.reduce((sum, kind) => sum + (values[`${sample}.${kind}`] ?? 0), 0))}
        </p>
      </CardBody>
    </Card>
  )
})
