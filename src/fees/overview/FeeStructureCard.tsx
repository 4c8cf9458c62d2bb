import { formatShortDate } from '../../core/format/dates.ts'
import { formatInr } from '../../core/format/money.ts'
import type { FeeCollectionSummary } from '../../data/fees/feeDues.ts'
import type { FeePublishState } from '../../data/fees/feeSnapshot.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { ButtonLink } from '../../shell/kit/ButtonLink.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { FactList } from '../../shell/kit/FactList.tsx'
import type { FeesView } from '../feeViews.ts'
import { toView } from './toView.ts'

/** The steps for setting up fees. */
const STEPS: readonly { view: FeesView; label: string }[] = [
  { view: 'class-fees', label: 'Class fees' },
  { view: 'transport', label: 'Transport fees' },
  { view: 'publish', label: 'Publish' },
  { view: 'students', label: 'Student concessions' },
]

interface FeeStructureCardProps {
  publish: FeePublishState
  /** Null while the students are loading. */
  summary: FeeCollectionSummary | null
}

export function FeeStructureCard({ publish, summary }: FeeStructureCardProps) {
  const money = (amount: number | undefined) => (amount === undefined ? '…' : formatInr(amount))
  return (
    <Card>
      <CardHeader title="Fee structure" hint="Class fees → transport → extras → publish → student concessions" />
      <CardBody className="tv-stack">
        <FactList
          isShort
          facts={[
            ['Billed', money(summary?.totalFees)],
            ['Collected', money(summary?.paid)],
            ['Outstanding', money(summary?.due)],
          ]}
        />
        <div className="tv-stack tv-stack--tight tv-text-small tv-muted">
          <p>
            Parents in Harbelle see <strong>published</strong> class amounts. A concession for one student appears only
            on that child’s parent account.
          </p>
          <p>
            Totals above use assigned fees minus offline office collections. Parents pay at school; Admin records
            payment and staff can print the receipt at the counter.
          </p>
          <LastPublished publish={publish} />
        </div>
        <div className="tv-btn-group">
          {STEPS.map(({ view, label }, index) => (
            <ButtonLink key={view} {...toView(view)} variant={index === 0 ? 'primary' : 'default'}>
              {label}
            </ButtonLink>
          ))}
        </div>
      </CardBody>
    </Card>
  )
}

function LastPublished({ publish: { status, publishedAt, scope } }: Pick<FeeStructureCardProps, 'publish'>) {
  if (status !== 'published' || !publishedAt) return null
  return (
    <p>
      Last published {formatShortDate(publishedAt.slice(0, 10))} ·{' '}
      {scope.type === 'institute' ? (
        <Badge tone="success">Entire institute</Badge>
      ) : (
        <Badge>{scope.classKeys.length} classes</Badge>
      )}
    </p>
  )
}
