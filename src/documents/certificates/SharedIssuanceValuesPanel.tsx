import { useState } from 'react'
import { Button } from '../../shell/kit/Button.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import type { CertificateFieldMapping } from './catalogue.ts'
import type { TypedValues } from './fieldRows.ts'

interface SharedIssuanceValuesPanelProps {
  mappings: readonly CertificateFieldMapping[]
  onApply: (values: TypedValues) => void
}

function exampleOf(displayName: string) {
  if (displayName === 'Sport Name') return 'Football'
  return displayName.includes('Event') ? 'Annual Sports Meet 2026' : displayName
}

/** Inputs for values that are the same on all certificates, such as the name of an event. */
export function SharedIssuanceValuesPanel({ mappings, onApply }: SharedIssuanceValuesPanelProps) {
  const [typed, setTyped] = useState<TypedValues>({})
  const filled = Object.fromEntries(
    mappings.flatMap(({ targetId }) => {
      const value = typed[targetId]?.trim()
      return value ? [[targetId, value]] : []
    }),
  )
  return (
    <section aria-label="Shared for this issuance" className="tv-cert-shared">
      <div>
        <h4 className="tv-strong">Shared for this issuance</h4>
        <p className="tv-muted tv-text-small">
          Sport, event, and other common values can be applied to every selected student. Name, class, and results stay
          independent.
        </p>
      </div>
      {mappings.map(({ targetId, displayName, required }) => (
        <div key={targetId} className="tv-cert-shared__field">
          <Field label={displayName} hint={required ? 'Required' : 'Optional'}>
            <TextInput
              fieldSize="compact"
              placeholder={exampleOf(displayName)}
              value={typed[targetId] ?? ''}
              onChange={({ target }) => setTyped((before) => ({ ...before, [targetId]: String(target.value) }))}
            />
          </Field>
          <Button type="button" disabled={!filled[targetId]} onClick={() => onApply({ [targetId]: filled[targetId]! })}>
            Apply to all selected students
          </Button>
        </div>
      ))}
      <Button
        type="button"
        variant="primary"
        disabled={Object.keys(filled).length === 0}
        onClick={() => onApply(filled)}
      >
        Apply all shared values to selected students
      </Button>
    </section>
  )
}
