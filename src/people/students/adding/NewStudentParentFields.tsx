import { useState } from 'react'
import type { Uuid } from '../../../core/api/wireTypes.ts'
import { lastTenDigits, phoneNumberIn } from '../../../core/format/phone.ts'
import type { ParentDto } from '../../../data/people/parents.ts'
import type { FormOf } from '../../../shell/form/useForm.ts'
import { Field } from '../../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../../shell/kit/fields/FormGrid.tsx'
import { TextareaInput } from '../../../shell/kit/fields/TextareaInput.tsx'
import { TextInput } from '../../../shell/kit/fields/TextInput.tsx'
import { PhoneInput } from '../../PhoneInput.tsx'
import type { AddStudentForm } from './addStudentForm.ts'
import { ParentMatches } from './ParentMatches.tsx'
import { resolveParentAddress, writtenAddress } from './parentLookup.ts'

interface NewStudentParentFieldsProps {
  instituteId: Uuid
  form: FormOf<AddStudentForm>
}

export function NewStudentParentFields({ instituteId, form }: NewStudentParentFieldsProps) {
  const { values, change, field, errors } = form
  const [chosenId, setChosenId] = useState<Uuid | null>(null)

  async function choose(parent: ParentDto) {
    const parentPhone = lastTenDigits(parent.phone)
    setChosenId(parent.id)
    change({ parentName: parent.name, parentPhone, address: writtenAddress(parent) || values.address })

    const address = await resolveParentAddress(parent)
    // While the address was loading, the user may have typed one or changed the parent.
    change((now) => (now.address.trim() || now.parentPhone !== parentPhone ? {} : { address }))
  }

  return (
    <fieldset className="tv-add-student__parent">
      <legend className="tv-strong">Parent details</legend>
      <p className="tv-text-small tv-muted">
        Save & Add Sibling keeps these details for the next student. Parent can sign into Harbelle with this phone after
        create.
      </p>
      <FormGrid>
        <Field label="Parent name" required error={errors.parentName}>
          <TextInput {...field('parentName')} autoComplete="off" />
        </Field>
        <Field
          label="Parent phone"
          required
          error={errors.parentPhone}
          hint="Exactly 10 digits · matches existing parents"
        >
          <PhoneInput
            value={values.parentPhone}
            onChange={(parentPhone) => {
              setChosenId(null)
              change({ parentPhone })
            }}
          />
        </Field>
        {phoneNumberIn(values.parentPhone) && (
          <ParentMatches
            instituteId={instituteId}
            phone={values.parentPhone}
            // Blank while saving, or the new student would be reported as already existing.
            studentName={form.busy ? '' : `${values.firstName} ${values.surname}`}
            chosenId={chosenId}
            onChoose={(parent) => void choose(parent)}
          />
        )}
        <Field label="Address" required error={errors.address} className="tv-add-student__wide">
          <TextareaInput {...field('address')} placeholder="Complete residential address" />
        </Field>
      </FormGrid>
    </fieldset>
  )
}
