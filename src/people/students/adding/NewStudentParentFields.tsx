import { type Dispatch, type SetStateAction, useState } from 'react'
import type { Uuid } from '../../../core/api/wireTypes.ts'
import { lastTenDigits } from '../../../core/format/phone.ts'
import type { ParentDto } from '../../../data/parents.ts'
import { Field } from '../../../shell/kit/Field.tsx'
import { FormGrid } from '../../../shell/kit/FormGrid.tsx'
import { fieldsOf } from '../../../shell/kit/fieldsOf.ts'
import { TextareaInput } from '../../../shell/kit/TextareaInput.tsx'
import { TextInput } from '../../../shell/kit/TextInput.tsx'
import { PhoneInput } from '../../PhoneInput.tsx'
import type { AddStudentForm } from './addStudentForm.ts'
import { ParentMatches } from './ParentMatches.tsx'
import { resolveParentAddress, writtenAddress } from './parentLookup.ts'

interface NewStudentParentFieldsProps {
  instituteId: Uuid
  form: AddStudentForm
  setForm: Dispatch<SetStateAction<AddStudentForm>>
}

export function NewStudentParentFields({ instituteId, form, setForm }: NewStudentParentFieldsProps) {
  const [chosenId, setChosenId] = useState<Uuid | null>(null)
  const change = (fields: Partial<AddStudentForm>) => setForm((before) => ({ ...before, ...fields }))
  const field = fieldsOf(form, change)

  async function choose(parent: ParentDto) {
    const parentPhone = lastTenDigits(parent.phone)
    setChosenId(parent.id)
    change({ parentName: parent.name, parentPhone, address: writtenAddress(parent) || form.address })

    const address = await resolveParentAddress(parent)
    // By now the user may have written one, or gone on to another parent.
    setForm((now) => (now.address.trim() || now.parentPhone !== parentPhone ? now : { ...now, address }))
  }

  return (
    <fieldset className="tv-add-student__parent">
      <legend className="tv-strong">Parent details</legend>
      <p className="tv-text-small tv-muted">
        Save & Add Sibling keeps these details for the next student. Parent can sign into Harbelle with this phone after
        create.
      </p>
      <FormGrid>
        <Field label="Parent name" required>
          <TextInput {...field('parentName')} autoComplete="off" />
        </Field>
        <Field label="Parent phone" required hint="Exactly 10 digits · matches existing parents">
          <PhoneInput
            value={form.parentPhone}
            onChange={(parentPhone) => {
              setChosenId(null)
              change({ parentPhone })
            }}
          />
        </Field>
        {form.parentPhone.length === 10 && (
          <ParentMatches
            instituteId={instituteId}
            phone={form.parentPhone}
            chosenId={chosenId}
            onChoose={(parent) => void choose(parent)}
          />
        )}
        <Field label="Address" required className="tv-add-student__wide">
          <TextareaInput {...field('address')} placeholder="Complete residential address" />
        </Field>
      </FormGrid>
    </fieldset>
  )
}
