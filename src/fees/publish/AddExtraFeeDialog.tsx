import { listFeeClassKeys } from '../../data/fees/feeDues.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { NumberField } from '../../shell/kit/fields/NumberField.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { amountsByClassId } from '../amounts/amountsByClassId.ts'
import type { FeeViewProps } from '../feeView.tsx'
import { createFeeComponent } from '../feeWrites.ts'
import { type ClassScope, ClassScopeFields } from './ClassScopeFields.tsx'

interface ExtraFee extends ClassScope {
  name: string
  amount: number | null
}

const BLANK: ExtraFee = { name: '', amount: null, scope: 'institute', picked: [] }

interface AddExtraFeeDialogProps {
  fees: FeeViewProps
  onClose: () => void
}

export function AddExtraFeeDialog({ fees, onClose }: AddExtraFeeDialogProps) {
  const classKeys = listFeeClassKeys(fees.snapshot).filter((key) => fees.classIdsByLabel.has(key))
  const form = useForm({
    blank: BLANK,
    rules: ({ name, amount, scope, picked }) => ({
      name: !name.trim() && 'Enter a fee name',
      amount: amount === null && 'Enter an amount, or 0',
      picked: scope === 'classes' && picked.length === 0 && 'Select at least one class',
    }),
    send: async ({ name, amount, scope, picked }) => {
      const isForAll = scope === 'institute'
      const charged = isForAll ? classKeys : picked
      const classAmounts = amountsByClassId(Object.fromEntries(charged.map((key) => [key, amount ?? 0])), fees)
      return createFeeComponent({
        feePlanId: fees.planId,
        kind: 'custom',
        name,
        active: true,
        assignedToAll: isForAll,
        assignedClassIds: isForAll ? [] : Object.keys(classAmounts),
        classAmounts,
      })
    },
    changes: ['fees'],
    done: ({ name }) => `Added ${name}`,
    failed: 'Failed to add extra fee',
    onClose,
  })
  const { field, errors, values } = form

  return (
    <FormDialog
      form={form}
      title="Add extra fee"
      subtitle="Choose entire institute or tick specific classes"
      submitLabel="Save field"
      size="md"
    >
      <Field label="Fee name" required error={errors.name}>
        <TextInput {...field('name')} maxLength={100} placeholder="e.g. Examination fee" />
      </Field>
      <Field label="Amount (₹)" required hint="Applied to each selected class" error={errors.amount}>
        <NumberField {...field('amount')} placeholder="3500" />
      </Field>
      <ClassScopeFields
        label="Assign to"
        classKeys={classKeys}
        scope={values.scope}
        picked={values.picked}
        error={errors.picked}
        onChange={form.change}
      />
      <p className="tv-text-small tv-muted">
        Parents see this category only after you publish, and only for assigned classes.
      </p>
    </FormDialog>
  )
}
