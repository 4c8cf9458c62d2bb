import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { Field } from '../../shell/kit/Field.tsx'
import { FormDialog } from '../../shell/kit/FormDialog.tsx'
import { FormGrid } from '../../shell/kit/FormGrid.tsx'
import { fieldsOf } from '../../shell/kit/fieldsOf.ts'
import { Select } from '../../shell/kit/Select.tsx'
import { TextareaInput } from '../../shell/kit/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/TextInput.tsx'
import { takeFocus } from '../../shell/kit/takeFocus.ts'
import { PhoneInput } from '../PhoneInput.tsx'
import { createParent } from '../parentWrites.ts'
import { ChildLinkEditor } from './ChildLinkEditor.tsx'
import { BLANK_PARENT_FORM, newParent, parentContactRefusal } from './parentForm.ts'
import { relationshipOptions } from './relationshipOptions.tsx'
import { useParentWrite } from './useParentWrite.ts'

interface AddParentDialogProps {
  open: boolean
  instituteId: Uuid
  onClose: () => void
}

/** Keeps what has been typed until the parent is created: a press beside the dialog must not cost the form. */
export function AddParentDialog({ open, instituteId, onClose }: AddParentDialogProps) {
  const [form, setForm] = useState(BLANK_PARENT_FORM)
  const [refusal, setRefusal] = useState<string | null>(null)
  const { busy, write } = useParentWrite()
  if (!open) return null

  function change(fields: Partial<typeof form>) {
    setForm((before) => ({ ...before, ...fields }))
    setRefusal(null)
  }
  const field = fieldsOf(form, change)

  function close() {
    setRefusal(null)
    onClose()
  }

  async function create() {
    const reason = parentContactRefusal(form, 'Full name is required.')
    setRefusal(reason)
    if (reason) return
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
      error={refusal}
      onSubmit={() => void create()}
      onClose={close}
      onCancel={onClose}
    >
      <FormGrid>
        <Field label="Full name" required>
          <TextInput {...field('name')} ref={takeFocus} placeholder="Meera Nair" autoComplete="off" />
        </Field>
        <Field label="Relationship">
          <Select fieldSize="md" {...field('relationship')}>
            {relationshipOptions}
          </Select>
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
