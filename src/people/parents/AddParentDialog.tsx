import type { Dispatch, SetStateAction } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { Field } from '../../shell/kit/Field.tsx'
import { FormDialog } from '../../shell/kit/FormDialog.tsx'
import { FormGrid } from '../../shell/kit/FormGrid.tsx'
import { fieldsOf } from '../../shell/kit/fieldsOf.ts'
import { Select } from '../../shell/kit/Select.tsx'
import { TextareaInput } from '../../shell/kit/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/TextInput.tsx'
import { takeFocus } from '../../shell/kit/takeFocus.ts'
import { useWrite } from '../../shell/useWrite.ts'
import { PhoneInput } from '../PhoneInput.tsx'
import { createParent, refreshParents } from '../parentWrites.ts'
import { ChildLinkEditor } from './ChildLinkEditor.tsx'
import { BLANK_PARENT_FORM, newParent, type ParentForm, parentContactRefusal } from './parentForm.ts'
import { relationshipOptions } from './relationshipOptions.ts'

interface AddParentDialogProps {
  instituteId: Uuid
  /** Kept by the page: a press beside the dialog must not cost what has been typed. */
  form: ParentForm
  setForm: Dispatch<SetStateAction<ParentForm>>
  onClose: () => void
}

export function AddParentDialog({ instituteId, form, setForm, onClose }: AddParentDialogProps) {
  const { busy, write } = useWrite(refreshParents)
  const change = (fields: Partial<ParentForm>) => setForm((before) => ({ ...before, refusal: null, ...fields }))
  const field = fieldsOf(form, change)

  async function create() {
    const refusal = parentContactRefusal(form, 'Full name is required.')
    if (refusal) return change({ refusal })
    await write(() => createParent(newParent(instituteId, form)), {
      done: ({ name }) => `${name} created · parent can sign in with mobile OTP`,
      failed: 'Failed to create parent',
      close() {
        setForm(BLANK_PARENT_FORM)
        onClose()
      },
    })
  }

  return (
    <FormDialog
      title="Add Guardian"
      submitLabel="Create & Link"
      busy={busy}
      error={form.refusal}
      onSubmit={() => void create()}
      onCancel={onClose}
      onClose={() => {
        change({ refusal: null })
        onClose()
      }}
    >
      <FormGrid>
        <Field label="Full name" required>
          <TextInput {...field('name')} ref={takeFocus} placeholder="Meera Nair" autoComplete="off" />
        </Field>
        <Field label="Relationship">
          <Select {...field('relationship')}>{relationshipOptions}</Select>
        </Field>
        <Field label="Email" hint="Optional · not used for Harbelle login">
          <TextInput
            {...field('email')}
            inputMode="email"
            autoCapitalize="none"
            placeholder="meera.nair@example.com"
            autoComplete="off"
          />
        </Field>
        <Field label="Phone" required hint="Exactly 10 digits · Harbelle login (mobile only)">
          <PhoneInput value={form.phone} onChange={(phone) => change({ phone })} />
        </Field>
      </FormGrid>
      <Field label="Harbelle login" hint="Parent signs in with this mobile + OTP in Harbelle">
        <TextInput value="OTP only — no password" readOnly disabled />
      </Field>
      <ChildLinkEditor
        instituteId={instituteId}
        values={form.studentIds}
        onChange={(studentIds) => change({ studentIds })}
      />
      <Field label="Address">
        <TextareaInput {...field('address')} />
      </Field>
    </FormDialog>
  )
}
