import { useMemo } from 'react'
import { counted } from '../../core/format/counted.ts'
import type { ClassRecords } from '../../data/classes/classes.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { ListRows } from '../../shell/kit/lists/listRows.ts'
import { TickActions } from '../../shell/kit/lists/TickActions.tsx'
import { ListTicks } from '../../shell/kit/lists/TickedName.tsx'
import type { Ticks } from '../../shell/kit/lists/useTicks.ts'
import { promotionColumns } from './promotionColumns.tsx'
import { type PromotionChoice, type PromotionRow, promotionSummary } from './promotionPlan.ts'

interface PromotionRosterProps {
  list: ListRows<PromotionRow>
  target: ClassRecords
  ticks: Ticks<PromotionRow>
  onChoose: (row: PromotionRow, choice: PromotionChoice) => void
  busy: boolean
  /** Absent when the user can't change anything. */
  onApply?: () => void
}

export function PromotionRoster({ list, target, ticks, onChoose, busy, onApply }: PromotionRosterProps) {
  const count = ticks.rows.length
  // Memoized, so that a choice re-renders only its own row.
  const columns = useMemo(() => promotionColumns(target, onChoose), [target, onChoose])
  return (
    <Card className="tv-academics-roster">
      <CardHeader
        title="Roster"
        hint={promotionSummary(ticks.rows, target) || 'Select students and choose an action per row'}
        action={
          <TickActions countText={counted(list.countText, 'student')} ticks={ticks}>
            {onApply && (
              <Button type="button" variant="primary" loading={busy} disabled={count === 0} onClick={onApply}>
                {busy ? 'Processing…' : `Apply (${count})`}
              </Button>
            )}
          </TickActions>
        }
      />
      <ListTicks value={ticks}>
        <DataList
          list={list}
          things="students"
          texts={{ loading: 'Loading promotion roster…', error: 'Unable to load promotion roster' }}
          empty={{ title: 'No active enrollments for this year / filters.' }}
          columns={columns}
          rowHeight={48}
          cardHeight={156}
        />
      </ListTicks>
    </Card>
  )
}
