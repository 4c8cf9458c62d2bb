import { isCollegeMode } from '../../data/device/academicStructure.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { SearchSelect } from '../../shell/kit/fields/SearchSelect.tsx'
import { OptionCardGroup } from '../OptionCardGroup.tsx'
import type { ClassScope } from './audience.ts'
import type { AudienceChoice } from './audienceChoice.ts'
import type { AudienceOptions } from './useClassSectionAudienceOptions.ts'

interface AudienceClassesProps {
  choice: AudienceChoice
  onChange: (change: Partial<AudienceChoice>) => void
  audience: AudienceOptions
  /** Why the audience can't be saved. */
  error: string | false | null | undefined
}

const SCOPES: { value: ClassScope; label: string; description: string }[] = [
  { value: 'all', label: 'All classes', description: 'Entire institute' },
  { value: 'selected', label: 'One class', description: 'A single class · section' },
]
const BATCHES = SCOPES.map((scope) => ({ ...scope, label: scope.value === 'all' ? 'All batches' : 'One batch' }))

/**
 * The fields to choose all classes or one section, as the API accepts no more. Shown only if the audience is "Classes".
 */
export function AudienceClasses({ choice, onChange, audience, error }: AudienceClassesProps) {
  if (choice.audience !== 'Classes') return null
  const [chosen = ''] = choice.sectionKeys
  const isFailed = audience.status === 'error'
  // Keep the chosen section in the list even if its year has ended, so that its name shows.
  const offered = audience.options.filter(({ key, isOpen }) => isOpen || key === chosen)
  return (
    <>
      <OptionCardGroup
        label={isCollegeMode() ? 'Batches & sections' : 'Classes & sections'}
        required
        options={isCollegeMode() ? BATCHES : SCOPES}
        value={choice.classScope}
        onChange={(classScope) => onChange({ classScope })}
      />
      {choice.classScope === 'selected' && (
        <div className="tv-row tv-row--nowrap">
          <Field
            label="Class · section"
            required
            hint="To reach more classes, create one for each"
            error={error || (isFailed && 'Classes could not be loaded.')}
            className="tv-grow"
          >
            <SearchSelect
              options={offered.map(({ key, label }) => ({ value: key, label, text: label }))}
              isLoading={audience.status === 'loading'}
              value={chosen}
              placeholder="Search class…"
              onChange={({ target }) => onChange({ sectionKeys: target.value ? [target.value] : [] })}
            />
          </Field>
          {isFailed && (
            <Button type="button" onClick={audience.retry}>
              Try again
            </Button>
          )}
        </div>
      )}
    </>
  )
}
