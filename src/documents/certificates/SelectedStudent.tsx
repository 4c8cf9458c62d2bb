import { ChevronDown } from 'lucide-react'
import { useId } from 'react'
import { Badge } from '../../shell/kit/Badge.tsx'
import { CertificateFieldRowItem } from './CertificateFieldRowItem.tsx'
import { isStudentSpecificField } from './dataFields.ts'
import type { CertificateFieldRow, TypedValues } from './fieldRows.ts'

interface SelectedStudentProps {
  name: string
  grade: string
  requiredMissing: number
  optionalMissing: number
  /** Null while it is closed. */
  fields: readonly CertificateFieldRow[] | null
  typed: TypedValues | undefined
  onToggle: () => void
  onType: (targetId: string, text: string) => void
  /** Missing where nobody else is selected. */
  onTypeForAll?: (targetId: string, text: string) => void
}

function readiness({ requiredMissing, optionalMissing }: SelectedStudentProps) {
  if (requiredMissing > 0) {
    return { text: `${requiredMissing} required empty`, badge: <Badge tone="danger">Required</Badge> }
  }
  if (optionalMissing > 0) {
    return { text: `${optionalMissing} optional empty`, badge: <Badge tone="warning">Optional</Badge> }
  }
  return { text: 'all mapped fields filled', badge: <Badge tone="success">Ready</Badge> }
}

export function SelectedStudent(props: SelectedStudentProps) {
  const { name, grade, fields, typed = {}, onToggle, onType, onTypeForAll } = props
  const id = useId()
  const { text, badge } = readiness(props)
  return (
    <li className="tv-cert-selected__student">
      <button
        type="button"
        aria-expanded={fields !== null}
        aria-controls={fields ? id : undefined}
        className="tv-cert-selected__head"
        onClick={onToggle}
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
      {fields && (
        <ul id={id} className="tv-cert-fields">
          {fields.map((field) => (
            <CertificateFieldRowItem
              key={field.targetId}
              field={field}
              typed={typed[field.targetId] ?? ''}
              onType={(value) => onType(field.targetId, value)}
              onTypeForAll={
                onTypeForAll && !isStudentSpecificField(field.dataFieldId)
                  ? (value) => onTypeForAll(field.targetId, value)
                  : undefined
              }
            />
          ))}
        </ul>
      )}
    </li>
  )
}
