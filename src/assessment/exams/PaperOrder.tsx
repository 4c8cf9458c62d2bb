import { ArrowDown, ArrowUp, GripVertical } from 'lucide-react'
import { type DragEvent, useId, useState } from 'react'
import { twoDigits } from '../../core/format/twoDigits.ts'
import type { ExamTimetableSlot } from '../../data/assessment/exams.ts'
import { IconButton } from '../../shell/kit/IconButton.tsx'
import { formatExamDayLabel } from './examWording.ts'
import { moveListItem } from './paperEdits.ts'

interface PaperOrderProps {
  /** The exam's papers by date. */
  papers: readonly ExamTimetableSlot[]
  /** The same papers in the order chosen by the user: the first paper's subject moves to the first exam day. */
  order: ExamTimetableSlot[]
  onChange: (order: ExamTimetableSlot[]) => void
}

/** Moves subjects to other exam days. Dragging needs a mouse; the arrow buttons also work by touch and keyboard. */
export function PaperOrder({ papers, order, onChange }: PaperOrderProps) {
  const labelId = useId()
  const [dragged, setDragged] = useState<number | null>(null)
  const move = (from: number, to: number) => onChange([...moveListItem(order, from, to)])

  function begin(event: DragEvent<HTMLElement>, index: number) {
    event.dataTransfer.setData('text/plain', String(index))
    event.dataTransfer.effectAllowed = 'move'
    event.dataTransfer.setDragImage(event.currentTarget, 24, 20)
    setDragged(index)
  }

  function passOver(event: DragEvent<HTMLElement>, index: number) {
    if (dragged === null) return
    event.preventDefault()
    event.dataTransfer.dropEffect = 'move'
    if (dragged === index) return
    move(dragged, index)
    setDragged(index)
  }

  return (
    <div role="group" aria-labelledby={labelId} className="tv-field">
      <span className="tv-field__head">
        <span id={labelId} className="tv-field__label">
          Papers · drag to change day / date
        </span>
      </span>
      <p className="tv-text-small tv-muted">
        Drag the grip (or use ↑ ↓). Dates stay fixed — subjects move onto those days.
      </p>
      <ol className="tv-paper-order">
        {order.map(({ id, subject }, index) => (
          // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions -- its buttons do the same
          <li
            key={id}
            draggable
            className={`tv-paper-order__row ${index === dragged ? 'tv-paper-order__row--dragged' : ''}`}
            onDragStart={(event) => begin(event, index)}
            onDragOver={(event) => passOver(event, index)}
            onDrop={(event) => event.preventDefault()}
            onDragEnd={() => setDragged(null)}
          >
            <GripVertical aria-hidden="true" className="tv-paper-order__grip" />
            <span className="tv-muted tv-mono">{twoDigits(index + 1)}</span>
            <span className="tv-paper-order__paper">
              <span className="tv-strong">{subject}</span>
              <span className="tv-muted tv-text-small">{formatExamDayLabel(papers[index]?.date ?? '')}</span>
            </span>
            <IconButton label="Move up" size="sm" disabled={index === 0} onClick={() => move(index, index - 1)}>
              <ArrowUp />
            </IconButton>
            <IconButton
              label="Move down"
              size="sm"
              disabled={index === order.length - 1}
              onClick={() => move(index, index + 1)}
            >
              <ArrowDown />
            </IconButton>
          </li>
        ))}
      </ol>
    </div>
  )
}
