/*
 * Draws one button per class with its rate, band and a small bar, and reports taps to the parent.
 * It keeps no state: the parent owns the choice and passes it back as chosen, which marks the
 * pressed button and reveals the way back to all classes.
 */
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { bandOf } from './bands.ts'
import type { ClassRow } from './monitorFigures.ts'

interface ClassStatusCardProps {
  month: string
  rows: readonly ClassRow[]
  /** "all", or the id of a row. */
  chosen: string
  /**
   * Receives a row id, or "all" from the heading button. Tapping the pressed class sends its id
   * again and does not clear the choice.
   */
  onChoose: (id: string) => void
}

export function ClassStatusCard({ month, rows, chosen, onChoose }: ClassStatusCardProps) {
  return (
    <Card>
      <CardHeader
        title="Class status"
        hint={`${month} · tap a class`}
        action={
          chosen !== 'all' && (
            <Button type="button" size="sm" onClick={() => onChoose('all')}>
              Show all classes
            </Button>
          )
        }
      />
      <CardBody>
        <div className="tv-demo-classes">
          {rows.map(({ id, name, students, trend, rate }) => {
            // One rate sets the label, the tone, the fill and the bar's width, so a rate of 85
            // gives a "Watch" badge and a bar 85% wide.
            const { label, tone, fill } = bandOf(rate)
            return (
              <button
                key={id}
                type="button"
                aria-pressed={id === chosen}
                className="tv-demo-class"
                onClick={() => onChoose(id)}
              >
                <strong>{name}</strong>
                <strong className="tv-demo-class__rate">{rate}%</strong>
                <span className="tv-muted tv-text-small">
                  {students} · {trend}
                </span>
                <Badge tone={tone}>{label}</Badge>
                <span aria-hidden="true" className="tv-demo-class__bar">
                  <span style={{ inlineSize: `${rate}%`, background: fill }} />
                </span>
              </button>
            )
          })}
        </div>
      </CardBody>
    </Card>
  )
}
