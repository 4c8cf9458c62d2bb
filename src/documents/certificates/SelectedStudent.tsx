import { ChevronDown } from 'lucide-react'
import { memo, type ReactNode, useId } from 'react'
import { Badge } from '../../shell/kit/Badge.tsx'

interface SelectedStudentProps {
  id: string
  name: string
  grade: string
  requiredMissing: number
  optionalMissing: number
  /** Gets the id of the student to open, or null. */
  onOpen: (id: string | null) => void
  /** The student's fields, or null while closed. */
  children: ReactNode
}

function readiness(requiredMissing: number, optionalMissing: number) {
  if (requiredMissing > 0) {
    return { text: `${requiredMissing} required empty`, badge: <Badge tone="danger">Required</Badge> }
  }
  if (optionalMissing > 0) {
    return { text: `${optionalMissing} optional empty`, badge: <Badge tone="warning">Optional</Badge> }
  }
  return { text: 'all mapped fields filled', badge: <Badge tone="success">Ready</Badge> }
}

/** Memoised, so that typing for one student does not re-render hundreds of others. */
export const SelectedStudent = memo(function SelectedStudent(props: SelectedStudentProps) {
  const { id, name, grade, requiredMissing, optionalMissing, onOpen, children } = props
  const fieldsId = useId()
  const isOpen = children !== null
  const { text, badge } = readiness(requiredMissing, optionalMissing)
  return (
    <li className="tv-cert-selected__student">
      <button
        type="button"
        aria-expanded={isOpen}
        aria-controls={isOpen ? fieldsId : undefined}
        className="tv-cert-selected__head"
        onClick={() => onOpen(isOpen ? null : id)}
      >
        <span className="tv-grow">
          <span className="tv-strong">{name}</span>
          <span className="tv-muted tv-text-small tv-cert-selected__state">
            {grade} · {text}
          </span>
        </span>
        {badge}
        <ChevronDown aria-hidden="true" className="tv-cert-selected__arrow" />
      </button>
      {isOpen && (
        <ul id={fieldsId} className="tv-cert-fields">
          {children}
        </ul>
      )}
    </li>
  )
})
