import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { resolveWritesEnabled } from '../../core/listState.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { promotionColumns } from './promotionColumns.tsx'
import { type PromotionChoice, type PromotionRow, promotionSummary } from './promotionPlan.ts'
import { RosterTable, TickActions } from './RosterTable.tsx'
import type { Ticks } from './useTicks.ts'
import type { YearRoster } from './useYearRoster.ts'
import type { YearClasses } from './yearClasses.ts'

interface PromotionRosterProps {
  roster: YearRoster
  rows: PromotionRow[]
  target: YearClasses
  ticks: Ticks<PromotionRow>
  onChoose: (row: PromotionRow, choice: PromotionChoice) => void
  busy: boolean
  onApply: () => void
}

const TEXTS = {
  loading: 'Loading promotion roster…',
  error: 'Unable to load promotion roster',
  empty: 'No active enrollments for this year / filters.',
}

export function PromotionRoster({ roster, rows, target, ticks, onChoose, busy, onApply }: PromotionRosterProps) {
  const canWrite = resolveWritesEnabled(useInstituteContext())
  return (
    <Card>
      <CardHeader
        title="Roster"
        hint={promotionSummary(ticks.rows, target) || 'Select students and choose an action per row'}
        action={
          <TickActions count={rows.length} things="students" ticks={ticks}>
            {canWrite && (
              <Button
                type="button"
                variant="primary"
                loading={busy}
                disabled={ticks.rows.length === 0}
                onClick={onApply}
              >
                {busy ? 'Processing…' : `Apply (${ticks.rows.length})`}
              </Button>
            )}
          </TickActions>
        }
      />
      <RosterTable
        roster={roster}
        rows={rows}
        columns={promotionColumns(ticks, target, onChoose)}
        rowHeight={48}
        texts={TEXTS}
      />
    </Card>
  )
}
