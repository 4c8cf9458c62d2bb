import { useState } from 'react'
import { wordLabel } from '../../core/format/words.ts'
import { readActiveInstituteId, writeActiveInstituteId } from '../../core/institute/activeInstitute.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { type InstituteDto, updateInstitute } from '../../core/institute/records.ts'
import { CardForm } from '../../shell/form/CardForm.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { wordOptions } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { ConfirmDialog } from '../../shell/kit/panels/ConfirmDialog.tsx'
import { INSTITUTE_KINDS, INSTITUTE_STATUSES } from './instituteWords.ts'

export function IdentityCard({ institute }: { institute: InstituteDto }) {
  const { reload, upsertInstitute } = useInstituteContext()
  const { id, name, code, kind, status } = institute
  const form = useForm({
    record: { name, code, kind, status },
    rules: (values) => ({
      [values.name.trim() ? 'code' : 'name']:
        !(values.name.trim() && values.code.trim()) && 'Name and code are required',
    }),
    send: async (changes) => {
      const saved = await updateInstitute(id, changes)
      // Updates the header, the institute switcher and the session.
      upsertInstitute({ ...institute, ...saved })
      if (readActiveInstituteId() !== id) writeActiveInstituteId(id)
      // After a status change the user may have lost access to the institute, so load the list again.
      if (changes.status) void reload()
    },
    changes: ['institute'],
    done: 'Institute identity saved',
    failed: 'Failed to save institute',
  })
  const { values, errors, field } = form
  const [isAsking, setIsAsking] = useState(false)
  const closes = status === 'active' && values.status !== 'active'
  const save = () => (closes && form.check() ? setIsAsking(true) : form.save())

  return (
    <CardForm
      form={{ ...form, save }}
      title="Identity"
      hint="Institute identity"
      submitLabel={form.busy ? 'Saving…' : 'Save identity'}
    >
      <FormGrid>
        <Field label="Name" required error={errors.name}>
          <TextInput {...field('name')} />
        </Field>
        <Field label="Code" required error={errors.code}>
          <TextInput {...field('code')} />
        </Field>
        <Field label="Kind">
          <Select {...field('kind')}>{wordOptions(INSTITUTE_KINDS)}</Select>
        </Field>
        <Field label="Status">
          <Select {...field('status')}>{wordOptions(INSTITUTE_STATUSES)}</Select>
        </Field>
      </FormGrid>
      <Field label="Institute ID">
        <TextInput readOnly value={id} className="tv-institute-id" />
      </Field>
      <p className="tv-muted tv-text-small">Saving updates the login list and header switcher name/code.</p>
      {isAsking && (
        <ConfirmDialog
          danger
          title={`Set ${name} to “${wordLabel(values.status)}”?`}
          confirmLabel="Close the institute"
          onConfirm={() => {
            setIsAsking(false)
            form.save()
          }}
          onClose={() => setIsAsking(false)}
        >
          Everyone who works here, including you, may be locked out immediately. Only Tavrin can then reopen the
          institute.
        </ConfirmDialog>
      )}
    </CardForm>
  )
}
