import type { Uuid } from '../../core/api/wireTypes.ts'
import { textOrNull } from '../../core/format/textOrNull.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Checkbox } from '../../shell/kit/fields/Checkbox.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { OfferFields } from './OfferFields.tsx'
import { blankOffer, newOffer } from './offerForm.ts'
import { createAdmissionProgram } from './programWrites.ts'

interface AddAdmissionProgramDialogProps {
  instituteId: Uuid
  onClose: () => void
}

export function AddAdmissionProgramDialog({ instituteId, onClose }: AddAdmissionProgramDialogProps) {
  const form = useForm({
    blank: { ...blankOffer(40), description: '', publishNow: true },
    rules: ({ name }) => ({ name: !name.trim() && 'Program name is required' }),
    send: ({ description, publishNow, ...offer }) =>
      createAdmissionProgram({ instituteId, ...newOffer(offer), description: textOrNull(description), publishNow }),
    changes: ['admissions'],
    done: 'Admission program created',
    failed: 'Failed to create program',
    onClose,
  })
  return (
    <FormDialog form={form} size="md" title="Add admission program" submitLabel="Create program">
      <OfferFields form={form} nameLabel="Program name" placeholder="e.g. Primary School Admissions" />
      <Field label="Description">
        <TextareaInput {...form.field('description')} rows={3} placeholder="Optional overview for parents" />
      </Field>
      <Checkbox
        label="Publish immediately (visible to applicants)"
        checked={form.values.publishNow}
        onChange={(publishNow) => form.change({ publishNow })}
      />
    </FormDialog>
  )
}
