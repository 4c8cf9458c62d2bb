import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { isStudentSpecificField } from './dataFields.ts'
import { type CertificateFieldRow, isCertificateNumberField } from './fieldRows.ts'

interface CertificateFieldRowItemProps {
  field: CertificateFieldRow
  typed: string
  onType: (text: string) => void
  /** Undefined if the value differs per student. */
  onTypeForAll?: (text: string) => void
}

function FieldValue({ field }: { field: CertificateFieldRow }) {
  const { displayName, value, missing } = field
  const isNumber = isCertificateNumberField(field)
  return (
    <span className="tv-cert-field__value">
      <span className="tv-muted">{displayName}</span>
      {missing ? (
        isNumber && 'Assigned on issue'
      ) : (
        <span>
          <span className="tv-success-text">✓</span> <span className={isNumber ? 'tv-mono' : ''}>{value}</span>
        </span>
      )}
    </span>
  )
}

/** One field of a certificate: its value from the records, or an input if no record has it. */
export function CertificateFieldRowItem({ field, typed, onType, onTypeForAll }: CertificateFieldRowItemProps) {
  const { displayName, required, missing, source, dataFieldId } = field
  const isNumber = isCertificateNumberField(field)
  if (isNumber || source === 'record') {
    return (
      <li className="tv-cert-field">
        <FieldValue field={field} />
        {isNumber && <span className="tv-muted tv-text-small">Institute sequence</span>}
      </li>
    )
  }
  return (
    <li className="tv-cert-field">
      <FieldValue field={field} />
      {missing ? (
        <Badge tone={required ? 'danger' : 'warning'}>{required ? 'Required' : 'Optional'}</Badge>
      ) : (
        <span className="tv-muted tv-text-small">This issuance only</span>
      )}
      <div className="tv-cert-field__entry">
        <TextInput
          fieldSize="compact"
          aria-label={displayName}
          aria-invalid={missing && required ? true : undefined}
          className={missing && !required ? 'tv-cert-field__optional' : ''}
          placeholder={`${required ? 'Required' : 'Optional'} for this certificate`}
          value={typed}
          onChange={({ target }) => onType(String(target.value))}
        />
        <p className="tv-muted tv-text-tiny">
          {isStudentSpecificField(dataFieldId)
            ? 'Student-specific · record is not changed'
            : 'Applies to this certificate only · student record is not changed'}
        </p>
        {onTypeForAll && typed.trim() && (
          <Button type="button" size="sm" onClick={() => onTypeForAll(typed)}>
            Apply to all selected students
          </Button>
        )}
      </div>
    </li>
  )
}
