import type { Uuid } from '../../core/api/wireTypes.ts'
import { type AlertRuleDto, createAlertRule, updateAlertRule } from '../../data/alertRules.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { type FormOf, useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/Field.tsx'
import { FormGrid } from '../../shell/kit/FormGrid.tsx'
import { optionsOf } from '../../shell/kit/optionsOf.tsx'
import { Select } from '../../shell/kit/Select.tsx'
import { TextareaInput } from '../../shell/kit/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/TextInput.tsx'
import { takeFocus } from '../../shell/kit/takeFocus.ts'
import { PRIORITY_OPTIONS, TRIGGER_OPTIONS } from './alertRuleWords.ts'

type RuleForm = Pick<AlertRuleDto, 'name' | 'priority' | 'iconKey'> & { desc: string }

const BLANK_RULE: RuleForm = { name: '', priority: 'P2', iconKey: 'complaint', desc: '' }
const rules = ({ name }: RuleForm) => ({ name: !name.trim() && 'Rule name is required' })

export function NewAlertRuleDialog({ instituteId, onClose }: { instituteId: Uuid; onClose: () => void }) {
  const form = useForm({
    blank: BLANK_RULE,
    rules,
    send: ({ name, desc, ...rule }) =>
      createAlertRule({ instituteId, ...rule, name: name.trim(), desc: desc.trim() || undefined }),
    changes: ['alerts'],
    done: ({ name }) => `Alert rule "${name}" created`,
    failed: 'Failed to create rule',
    onClose,
  })
  return <AlertRuleDialog form={form} title="New alert rule" submitLabel="Create rule" />
}

export function EditAlertRuleDialog({ rule, onClose }: { rule: AlertRuleDto; onClose: () => void }) {
  const { id, name, priority, iconKey, desc } = rule
  const form = useForm({
    record: { name, priority, iconKey, desc: desc ?? '' } as RuleForm,
    rules,
    send: async (changes) =>
      updateAlertRule(id, {
        ...changes,
        name: changes.name?.trim(),
        desc: changes.desc === undefined ? undefined : changes.desc.trim() || 'Custom alert rule',
      }),
    changes: ['alerts'],
    done: (saved) => `Updated ${saved.name}`,
    failed: 'Failed to update rule',
    onClose,
  })
  return <AlertRuleDialog form={form} title="Edit alert rule" submitLabel="Save changes" />
}

interface AlertRuleDialogProps {
  form: FormOf<RuleForm>
  title: string
  submitLabel: string
}

function AlertRuleDialog({ form, ...dialog }: AlertRuleDialogProps) {
  const { field, errors } = form
  return (
    <FormDialog form={form} size="md" {...dialog}>
      <Field label="Rule name" required error={errors.name}>
        <TextInput {...field('name')} ref={takeFocus} maxLength={200} placeholder="e.g. Late fee overdue" />
      </Field>
      <FormGrid>
        <Field label="Priority" required>
          <Select {...field('priority')}>{optionsOf(PRIORITY_OPTIONS)}</Select>
        </Field>
        <Field label="Trigger" required>
          <Select {...field('iconKey')}>{optionsOf(TRIGGER_OPTIONS)}</Select>
        </Field>
      </FormGrid>
      <Field label="Description">
        <TextareaInput {...field('desc')} maxLength={1000} placeholder="Trigger condition summary" />
      </Field>
    </FormDialog>
  )
}
