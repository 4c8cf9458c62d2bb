import { useId } from 'react'
import { OptionCardGroup } from '../../academics/OptionCardGroup.tsx'
import { FieldHead } from '../../shell/kit/fields/FieldHead.tsx'
import { ClassMultiPicker } from './ClassMultiPicker.tsx'

/** The whole institute, or the picked classes. */
export interface ClassScope {
  scope: 'institute' | 'classes'
  picked: string[]
}

const SCOPES = [
  { value: 'institute', label: 'Entire institute', description: 'All classes' },
  { value: 'classes', label: 'Selected classes', description: 'Pick which classes' },
] as const

interface ClassScopeFieldsProps extends ClassScope {
  /** "Publish to" */
  label: string
  classKeys: string[]
  error?: string | false | null
  onChange: (change: Partial<ClassScope>) => void
}

export function ClassScopeFields({ label, classKeys, scope, picked, error, onChange }: ClassScopeFieldsProps) {
  const id = useId()
  return (
    <>
      <OptionCardGroup label={label} options={SCOPES} value={scope} onChange={(value) => onChange({ scope: value })} />
      {scope === 'classes' && (
        <div role="group" aria-labelledby={id} className="tv-field">
          <FieldHead id={id} label="Classes" required hint="Click to select · X to remove" error={error} />
          <ClassMultiPicker
            classKeys={classKeys}
            selected={picked}
            onChange={(selected) => onChange({ picked: selected })}
          />
        </div>
      )}
    </>
  )
}
