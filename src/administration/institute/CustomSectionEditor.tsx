import { Trash2, X } from 'lucide-react'
import { useState } from 'react'
import { makeProfileItemId, type ProfileCustomEntry, type ProfileCustomSection } from '../../core/institute/profile.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { IconButton } from '../../shell/kit/IconButton.tsx'
import { AddButton, ProfileSectionCard, RemoveButton } from './ProfileSectionCard.tsx'
import { newEntry, withItem } from './profileItems.ts'

interface CustomSectionEditorProps {
  section: ProfileCustomSection
  onChange: (changes: Partial<ProfileCustomSection>) => void
  onRemove: () => void
}

/** Editor of a custom profile section: a title with entries below it. */
export function CustomSectionEditor({ section, onChange, onRemove }: CustomSectionEditorProps) {
  const { id, title, entries } = section
  return (
    <ProfileSectionCard
      id={`custom-section-${id}`}
      title={title.trim() || 'New section'}
      action={
        <Button type="button" size="sm" variant="ghost" onClick={onRemove}>
          <Trash2 aria-hidden="true" /> Remove section
        </Button>
      }
    >
      <Field label="Section heading">
        <TextInput
          spellCheck
          placeholder="e.g. Accreditation, Infrastructure, Transport"
          value={title}
          onChange={({ target }) => onChange({ title: target.value })}
        />
      </Field>
      <p className="tv-muted tv-text-small">Fields</p>
      {entries.map((entry, index) => (
        <EntryFields
          key={entry.id}
          label={index === 0 ? 'Field' : `Field ${index + 1}`}
          entry={entry}
          onChange={(changes) => onChange({ entries: withItem(entries, entry.id, changes) })}
        />
      ))}
      <div className="tv-row tv-row--end">
        <AddButton onClick={() => onChange({ entries: [...entries, newEntry()] })}>New field</AddButton>
      </div>
    </ProfileSectionCard>
  )
}

interface EntryFieldsProps {
  label: string
  entry: ProfileCustomEntry
  onChange: (changes: Partial<ProfileCustomEntry> | null) => void
}

function EntryFields({ label, entry, onChange }: EntryFieldsProps) {
  const { heading, year, fields } = entry
  const [isYearOpen, setIsYearOpen] = useState(false)
  const hasYear = isYearOpen || year.trim() !== ''

  function removeYear() {
    setIsYearOpen(false)
    onChange({ year: '' })
  }

  return (
    <div className="tv-profile-entry">
      <div className="tv-profile-row tv-profile-row--labelled">
        <Field label={label}>
          <TextInput
            spellCheck
            placeholder="Enter matter — e.g. National Board Accreditation"
            value={heading}
            onChange={({ target }) => onChange({ heading: target.value })}
          />
        </Field>
        {hasYear && (
          <>
            <Field label="Year" className="tv-profile-row__year">
              <TextInput
                inputMode="numeric"
                maxLength={4}
                placeholder="YYYY"
                value={year}
                onChange={({ target }) => onChange({ year: target.value.replaceAll(/\D/g, '').slice(0, 4) })}
              />
            </Field>
            <IconButton size="sm" label="Remove year" onClick={removeYear}>
              <X />
            </IconButton>
          </>
        )}
        <RemoveButton onClick={() => onChange(null)}>Remove field</RemoveButton>
      </div>
      {fields.length > 0 && <p className="tv-muted tv-text-small">Sub fields</p>}
      {fields.map(({ id, value }, index) => (
        <div key={id} className="tv-profile-row">
          <TextInput
            spellCheck
            aria-label={`Sub matter ${index + 1}`}
            placeholder={`Sub matter ${index + 1}`}
            value={value}
            onChange={({ target }) => onChange({ fields: withItem(fields, id, { value: target.value }) })}
          />
          <RemoveButton onClick={() => onChange({ fields: withItem(fields, id, null) })}>Remove sub field</RemoveButton>
        </div>
      ))}
      <div className="tv-btn-group">
        {!hasYear && <AddButton onClick={() => setIsYearOpen(true)}>Year</AddButton>}
        <AddButton
          onClick={() => onChange({ fields: [...fields, { id: makeProfileItemId('field'), label: '', value: '' }] })}
        >
          Sub field
        </AddButton>
      </div>
    </div>
  )
}
