import { Play, Plus } from 'lucide-react'
import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { isListKnown, unknownFigure } from '../../core/listState.ts'
import { type AlertRuleDto, useAlertRulesQuery } from '../../data/notifications/alertRules.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { ListSkeleton } from '../../shell/kit/lists/ListSkeleton.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { useMovedRows } from '../../shell/kit/lists/useMovedRows.ts'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { useWriteGuard } from '../../shell/writes/writeGuard.tsx'
import { AlertFires } from './AlertFires.tsx'
import { AlertRuleDialog } from './AlertRuleDialog.tsx'
import { AlertRuleRow } from './AlertRuleRow.tsx'
import { useAlertFires } from './useAlertFires.ts'

const TEXTS = {
  needsInstitute: 'Select an institute to load alert rules.',
  forbidden: 'Access denied.',
  error: 'Failed to load alert rules.',
}

export function AlertRulesPanel({ instituteId }: { instituteId: Uuid | null }) {
  const { guardWriteAction } = useWriteGuard()
  const { data, error, isPlaceholderData, refetch } = useAlertRulesQuery(instituteId)
  const rules = useListRows({ data: data && { ...data, items: data.rules }, error, isPlaceholderData, refetch })
  /** Show no figures if the rules could not be loaded, because zero would look as if all were well. */
  const isKnown = isListKnown(rules)
  const unknown = unknownFigure(rules)
  const fired = (isKnown && data?.fired) || []
  const [open, setOpen] = useState<AlertRuleDto | 'new' | null>(null)
  const lists = useMovedRows<HTMLDivElement>([...rules.items, ...fired].map(({ id }) => id))

  return (
    <>
      <KpiGrid className="tv-kpi-grid--3">
        <KpiCard label="Active rules" value={isKnown ? rules.items.filter(({ active }) => active).length : unknown} />
        <KpiCard label="Fired (evaluate)" value={isKnown ? fired.length : unknown} />
        <KpiCard label="Total rules" value={isKnown ? rules.countText : unknown} />
      </KpiGrid>
      <div ref={lists} className="tv-stack">
        <Card>
          <CardHeader
            title="Alert rules"
            hint="Rules persist in alert_rule. Evaluate checks attendance, complaints, transport emergencies, and school emergencies. Active fires persist until marked handled."
            action={
              instituteId && (
                <>
                  <EvaluateButton instituteId={instituteId} disabled={!isKnown} />
                  <WriteButton variant="primary" size="sm" onClick={() => setOpen('new')}>
                    <Plus aria-hidden="true" /> New rule
                  </WriteButton>
                </>
              )
            }
          />
          <ListPanel
            list={rules}
            things="alert rules"
            texts={TEXTS}
            skeleton={<ListSkeleton label="Loading alert rules…" rows={3} />}
            empty={{ title: 'No alert rules yet.' }}
          >
            {(items) => (
              <ul aria-label="Alert rules">
                {items.map((rule) => (
                  <AlertRuleRow
                    key={rule.id}
                    rule={rule}
                    mayChange={instituteId !== null}
                    onEdit={() => guardWriteAction(() => setOpen(rule))}
                  />
                ))}
              </ul>
            )}
          </ListPanel>
        </Card>
        {instituteId && fired.length > 0 && <AlertFires instituteId={instituteId} fired={fired} />}
      </div>
      {instituteId && open && (
        <AlertRuleDialog
          instituteId={instituteId}
          rule={open === 'new' ? undefined : (rules.items.find(({ id }) => id === open.id) ?? open)}
          onClose={() => setOpen(null)}
        />
      )}
    </>
  )
}

function EvaluateButton({ instituteId, disabled }: { instituteId: Uuid; disabled: boolean }) {
  const { busy, evaluate } = useAlertFires(instituteId)
  return (
    <Button type="button" variant="outline" size="sm" loading={busy} disabled={disabled} onClick={evaluate}>
      <Play aria-hidden="true" /> Run evaluation
    </Button>
  )
}
