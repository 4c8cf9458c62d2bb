import type { ClassOption } from '../data/classes/classOptions.ts'
import { Field } from '../shell/kit/fields/Field.tsx'
import { optionsOf } from '../shell/kit/fields/optionsOf.tsx'
import { Select } from '../shell/kit/fields/Select.tsx'

interface ClassSectionFieldsProps {
  /** The classes to choose from, as returned by `useClassOptions`. */
  classes: readonly ClassOption[]
  classId: string
  sectionId: string
  disabled?: boolean
  onChange: (place: { classId: string; sectionId: string }) => void
}

/** Selects for the class and section whose students the page shows. */
export function ClassSectionFields({ classes, classId, sectionId, disabled, onChange }: ClassSectionFieldsProps) {
  const sections = classes.find(({ value }) => value === classId)?.sections ?? []
  return (
    <>
      <Field label="Class">
        <Select
          aria-label="Class selection"
          disabled={disabled}
          value={classId}
          onChange={({ target }) => onChange({ classId: target.value, sectionId: '' })}
        >
          <option value="">Select class</option>
          {optionsOf(classes)}
        </Select>
      </Field>
      <Field label="Section">
        <Select
          aria-label="Section selection"
          disabled={disabled || sections.length === 0}
          value={sectionId}
          onChange={({ target }) => onChange({ classId, sectionId: target.value })}
        >
          <option value="">{sections.length > 0 ? 'Select section' : 'Select class first'}</option>
          {optionsOf(sections)}
        </Select>
      </Field>
    </>
  )
}
