import { useId } from 'react'
import type { AcademicStructure } from '../../data/device/academicStructure.ts'
import type { FormOf } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { departmentsOfLevel, type SectionNameFields, schoolSectionNames } from './newSection.ts'

interface NameFieldsProps {
  structure: AcademicStructure
  form: Pick<FormOf<SectionNameFields>, 'values' | 'change' | 'field' | 'errors'>
}

/** Text fields for the names of class and section. On leaving a field, the user sees the name that will be saved. */
export function SchoolNameFields({ structure, form: { values, change, field, errors } }: NameFieldsProps) {
  const id = useId()
  const names = schoolSectionNames(values)
  return (
    <>
      <Field label="Class name" required error={errors.className}>
        <TextInput
          {...field('className')}
          ref={takeFocus}
          list={`${id}-levels`}
          placeholder="e.g. Class 8"
          autoComplete="off"
          onBlur={() => change({ className: names.className })}
        />
      </Field>
      <Field label="Section name" required error={errors.section}>
        <TextInput
          {...field('section')}
          list={`${id}-sections`}
          placeholder="e.g. A"
          autoComplete="off"
          onBlur={() => change({ section: names.section })}
        />
      </Field>
      <Suggestions id={`${id}-levels`} texts={structure.levels.map(({ label }) => label)} />
      <Suggestions id={`${id}-sections`} texts={structure.sections} />
    </>
  )
}

const Suggestions = ({ id, texts }: { id: string; texts: string[] }) => (
  <datalist id={id}>
    {texts.map((text) => (
      <option key={text}>{text}</option>
    ))}
  </datalist>
)

/** Dropdowns for department, class and section, because a college has a fixed set of each. */
export function CollegeNameFields({ structure, form: { values, field } }: NameFieldsProps) {
  return (
    <>
      <Field label={structure.departmentLabel} required>
        <Select {...field('departmentId')}>
          {departmentsOfLevel(structure, values.className).map(({ id, code, name }) => (
            <option key={id} value={id}>
              {code} — {name}
            </option>
          ))}
        </Select>
      </Field>
      <Field label="Class name" required>
        <Select {...field('className')}>
          {structure.levels.map(({ id, label }) => (
            <option key={id}>{label}</option>
          ))}
        </Select>
      </Field>
      <Field label="Section name" required>
        <Select {...field('section')}>
          {structure.sections.map((section) => (
            <option key={section}>{section}</option>
          ))}
        </Select>
      </Field>
    </>
  )
}
