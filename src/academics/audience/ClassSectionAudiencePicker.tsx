import { useState } from 'react'
import { isCollegeMode, listClassSectionOptions, sectionKeysToLabels } from '../../data/device/academicStructure.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { OptionCardGroup } from '../OptionCardGroup.tsx'
import type { ClassScope, ClassSectionAudienceOption } from './audience.ts'
import { ClassSectionAudienceDialog } from './ClassSectionAudienceDialog.tsx'
import type { AudienceOptions } from './useClassSectionAudienceOptions.ts'
import './audience.css'
import { sectionKeyLabel } from '../../data/classes/classSectionLabel.ts'

interface ClassSectionAudiencePickerProps extends Partial<AudienceOptions> {
  scope: ClassScope
  selectedKeys: readonly string[]
  onScopeChange: (scope: ClassScope) => void
  onSelectedKeysChange: (keys: string[]) => void
  required?: boolean
  hint?: string
  error?: string
}

const WORDS = {
  school: { label: 'Classes & sections', all: 'All classes', select: 'Select classes & sections' },
  college: { label: 'Batches & sections', all: 'All batches', select: 'Select batches & sections' },
}

/** Selects the entire institute or single sections as the audience. Defaults to the sections of the local structure. */
export function ClassSectionAudiencePicker({
  scope,
  selectedKeys,
  onScopeChange,
  onSelectedKeysChange,
  required,
  hint,
  error,
  options,
  status,
  retry,
}: ClassSectionAudiencePickerProps) {
  const [draft, setDraft] = useState<string[] | null>(null)
  const words = WORDS[isCollegeMode() ? 'college' : 'school']
  const choices = options ?? listClassSectionOptions()

  function openChooser() {
    setDraft(selectedKeys.length > 0 ? [...selectedKeys] : choices.map(({ key }) => key))
    onScopeChange('selected')
  }

  function choose(chosen: ClassScope) {
    if (chosen === 'selected') return openChooser()
    onScopeChange('all')
    onSelectedKeysChange([])
  }

  return (
    <div className="tv-stack tv-stack--tight">
      <OptionCardGroup
        label={words.label}
        hint={hint}
        error={error}
        required={required}
        options={[
          { value: 'all', label: words.all, description: 'Entire institute' },
          { value: 'selected', label: words.select, description: 'Pick multiple class · section' },
        ]}
        value={scope}
        onChange={choose}
      />
      {scope === 'selected' && (
        <div className="tv-row">
          {selectedKeys.length === 0 && <span className="tv-text-small tv-danger-text">Nothing selected yet</span>}
          {selectedKeys.map((key) => (
            <span key={key} className="tv-audience-chip">
              {chipText(key, options)}
            </span>
          ))}
          <Button type="button" size="sm" onClick={openChooser}>
            Change
          </Button>
        </div>
      )}
      {draft && (
        <ClassSectionAudienceDialog
          title={words.select}
          options={choices}
          status={status}
          retry={retry}
          draft={draft}
          setDraft={setDraft}
          onClose={() => setDraft(null)}
          onConfirm={() => {
            onSelectedKeysChange(draft)
            onScopeChange('selected')
            setDraft(null)
          }}
        />
      )}
    </div>
  )
}

function chipText(key: string, options?: readonly ClassSectionAudienceOption[]) {
  const label = options ? options.find((option) => option.key === key)?.label : sectionKeysToLabels([key])[0]
  if (label) return label
  // The section is unknown or still loading. Its UUID would mean nothing to the user.
  return key.includes('::') ? sectionKeyLabel(key) : '…'
}
