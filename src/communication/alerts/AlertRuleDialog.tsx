import { given } from '../../core/api/changes.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { AlertRuleDto } from '../../data/notifications/alertRules.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { PRIORITY_OPTIONS, TRIGGER_OPTIONS } from './alertRuleWords.ts'
import { createAlertRule, updateAlertRule } from './alertRuleWrites.ts'

type RuleForm = Pick<AlertRuleDto, 'name' | 'priority' | 'iconKey'> & { desc: string }

const BLANK_RULE: RuleForm = { name: '', priority: 'P2', iconKey: 'complaint', desc: '' }

interface AlertRuleDialogProps {
  instituteId: Uuid
  /** If missing, a new rule is created. */
  rule: AlertRuleDto | undefined
  onClose: () => void
}

export function AlertRuleDialog({ instituteId, rule, onClose }: AlertRuleDialogProps) {
  const form = useForm({
    blank: BLANK_RULE,
    record: rule && { name: rule.name, priority: rule.priority, iconKey: rule.iconKey, desc: rule.desc ?? '' },
    rules: ({ name }) => ({ name: !name.trim() && 'Rule name is required' }),
    send: async (changes, { name, desc, ...values }) =>
      rule
        ? updateAlertRule(rule.id, {
            ...changes,
            name: changes.name?.trim(),
            desc: given(changes.desc, (text) => text.trim() || 'Custom alert rule'),
          })
        : createAlertRule({ instituteId, ...values, name: name.trim(), desc: desc.trim() || undefined }),
    changes: ['alerts'],
    done: ({ name }) => (rule ? `Updated ${name}` : `Alert rule "${name}" created`),
    failed: rule ? 'Failed to update rule' : 'Failed to create rule',
    onClose,
  })
  const { field, errors } = form
  return (
    <FormDialog
      form={form}
      size="md"
      title={rule ? 'Edit alert rule' : 'New alert rule'}
      submitLabel={rule ? 'Save changes' : 'Create rule'}
    >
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
