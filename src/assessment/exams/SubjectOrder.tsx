import { type ReactNode, useId } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { formatDayLabel } from '../../core/format/dates.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Checkbox } from '../../shell/kit/fields/Checkbox.tsx'
import { FieldHead } from '../../shell/kit/fields/FieldHead.tsx'
import { type ExamPlan, plannedPapers } from './examPlan.ts'
import { moveListItem } from './paperEdits.ts'

interface SubjectOrderProps {
  /** Subject names by id. */
  subjectNames: ReadonlyMap<Uuid, string>
  plan: ExamPlan
  error: ReactNode
  onChange: (subjectIds: Uuid[]) => void
}

/** Each ticked subject gets a paper, in the order of ticking. */
export function SubjectOrder({ subjectNames, plan, error, onChange }: SubjectOrderProps) {
  const id = useId()
  const { subjectIds: chosen } = plan
  const papers = plannedPapers(plan)
  const move = (from: number, to: number) => onChange([...moveListItem(chosen, from, to)])

  return (
    <div role="group" aria-labelledby={id} className="tv-field">
      <FieldHead id={id} label="Select subjects order-wise" required error={error} />
      {subjectNames.size === 0 ? (
        <p className="tv-muted tv-text-small">No subjects</p>
      ) : (
        <ul className="tv-subject-order">
          {Array.from(subjectNames, ([subjectId, name]) => {
            const place = chosen.indexOf(subjectId)
            const date = papers[place]?.date
            return (
              <li key={subjectId} className="tv-subject-order__row">
                <Checkbox
                  className="tv-grow"
                  label={name}
                  checked={place >= 0}
                  onChange={(isChosen) =>
                    onChange(isChosen ? [...chosen, subjectId] : chosen.filter((other) => other !== subjectId))
                  }
                />
                {place >= 0 && (
                  <>
                    <span className="tv-subject-order__date">{date && formatDayLabel(date)}</span>
                    <span className="tv-subject-order__place">#{place + 1}</span>
                    <Button type="button" size="sm" aria-label={`${name} up`} onClick={() => move(place, place - 1)}>
                      Up
                    </Button>
                    <Button type="button" size="sm" aria-label={`${name} down`} onClick={() => move(place, place + 1)}>
                      Down
                    </Button>
                  </>
                )}
              </li>
            )
          })}
        </ul>
      )}
    </div>
  )
}
