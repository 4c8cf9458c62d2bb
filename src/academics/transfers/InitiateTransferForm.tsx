import { useId, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { StudentLinkPicker } from '../../people/students/StudentLinkPicker.tsx'
import { Form } from '../../shell/form/Form.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { DateField } from '../../shell/kit/dates/DateField.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { initiateTransfer, TRANSFER_SHARED_FIELDS } from './transferWrites.ts'

const MISSING = 'Destination institute and source student are required'

export function InitiateTransferForm({ instituteId }: { instituteId: Uuid }) {
  const listId = useId()
  const { institutes } = useInstituteContext()
  const others = institutes.filter(({ id }) => id !== instituteId)
  /**
   * The institute and date of the last transfer, kept for the next student: siblings often transfer to the same school
   * on the same day.
   */
  const [last, setLast] = useState({ destinationInstituteId: '', effectiveOn: '' })
  const form = useForm({
    blank: { ...last, sourceStudentId: '' },
    rules: ({ destinationInstituteId, sourceStudentId }) => ({
      destinationInstituteId: !destinationInstituteId.trim() && MISSING,
      sourceStudentId: Boolean(destinationInstituteId.trim()) && !sourceStudentId && MISSING,
    }),
    send: async ({ destinationInstituteId, sourceStudentId, effectiveOn }) => {
      await initiateTransfer({
        sourceInstituteId: instituteId,
        destinationInstituteId: destinationInstituteId.trim(),
        sourceStudentId,
        effectiveOn: effectiveOn || null,
        sharedFields: TRANSFER_SHARED_FIELDS,
      })
      setLast({ destinationInstituteId, effectiveOn })
    },
    changes: ['transfers'],
    done: 'Transfer request initiated',
    failed: 'Initiate failed',
  })
  const { values, change, field, errors } = form
  const destination = others.find(({ id }) => id === values.destinationInstituteId.trim())

  return (
    <Form form={form} aria-label="New transfer" className="tv-new-transfer">
      <Field label="Destination institute ID" required hint={destination?.name} error={errors.destinationInstituteId}>
        <TextInput {...field('destinationInstituteId')} list={listId} placeholder="UUID" autoComplete="off" />
      </Field>
      <datalist id={listId}>
        {others.map(({ id, name }) => (
          <option key={id} value={id}>
            {name}
          </option>
        ))}
      </datalist>
      <StudentLinkPicker
        instituteId={instituteId}
        label="Source student"
        required
        value={values.sourceStudentId}
        onChange={(sourceStudentId) => change({ sourceStudentId })}
        error={errors.sourceStudentId}
      />
      <Field label="Effective on">
        <DateField {...field('effectiveOn')} />
      </Field>
      <Button type="submit" variant="primary" loading={form.busy}>
        {form.busy ? 'Submitting…' : 'Initiate transfer'}
      </Button>
      <p className="tv-muted tv-text-small">
        To transfer a student here, another institute needs this institute ID:{' '}
        <span className="tv-mono">{instituteId}</span>
      </p>
    </Form>
  )
}
