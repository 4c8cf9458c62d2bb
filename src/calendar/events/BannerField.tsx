import type { FormOf } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import type { EventForm } from './eventForm.ts'

export function BannerField({ form: { values, errors, change } }: { form: FormOf<EventForm> }) {
  return (
    <FormGrid>
      <Field label="Banner">
        <Select
          value={values.banner}
          onChange={({ target }) => change({ banner: target.value as EventForm['banner'], bannerImage: null })}
        >
          <option value="auto">Auto-generate</option>
          <option value="upload">Upload custom</option>
          <option value="none">No banner</option>
        </Select>
      </Field>
      {values.banner === 'upload' && (
        <Field label="Banner image" required error={errors.bannerImage}>
          <TextInput
            type="file"
            accept="image/*"
            onChange={({ target }) => change({ bannerImage: target.files?.[0] ?? null })}
          />
        </Field>
      )}
    </FormGrid>
  )
}
