import type { Uuid } from '../../core/api/wireTypes.ts'
import type { AdmissionProgramItem } from '../../data/admissions/admissionPrograms.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Checkbox } from '../../shell/kit/fields/Checkbox.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { OfferFields } from './OfferFields.tsx'
import { blankOffer, newOffer } from './offerForm.ts'
import { createAdmissionOpening } from './programWrites.ts'

interface AddAdmissionOpeningDialogProps {
  instituteId: Uuid
  /** Must contain at least one program. */
  programs: AdmissionProgramItem[]
  onClose: () => void
}

export function AddAdmissionOpeningDialog({ instituteId, programs, onClose }: AddAdmissionOpeningDialogProps) {
  const form = useForm({
    blank: { ...blankOffer(20), programId: programs[0]?.id ?? '', openNow: true },
    rules: ({ name }) => ({ name: !name.trim() && 'Opening name is required (e.g. Class 10)' }),
    send: ({ programId, openNow, ...offer }) =>
      createAdmissionOpening({ instituteId, programId, ...newOffer(offer), openNow }),
    changes: ['admissions'],
    done: 'Admission opening created',
    failed: 'Failed to create opening',
    onClose,
  })
  return (
    <FormDialog form={form} size="md" title="Add admission opening" submitLabel="Create opening">
      <Field label="Program" required>
        <Select {...form.field('programId')}>
          {optionsOf(programs.map(({ id, name }) => ({ value: id, label: name })))}
        </Select>
      </Field>
      <OfferFields form={form} nameLabel="Opening name" placeholder="e.g. Class 10" />
      <Checkbox
        label="Publish immediately (accepting applications)"
        checked={form.values.openNow}
        onChange={(openNow) => form.change({ openNow })}
      />
    </FormDialog>
  )
}
