import type { Uuid } from '../core/api/wireTypes.ts'
import type { ComplaintDto } from '../data/complaints.ts'
import { FormDialog } from '../shell/form/FormDialog.tsx'
import { useForm } from '../shell/form/useForm.ts'
import { Field } from '../shell/kit/fields/Field.tsx'
import { FormGrid } from '../shell/kit/fields/FormGrid.tsx'
import { optionsOf } from '../shell/kit/fields/optionsOf.tsx'
import { Select } from '../shell/kit/fields/Select.tsx'
import { TextareaInput } from '../shell/kit/fields/TextareaInput.tsx'
import { TextInput } from '../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../shell/kit/panels/takeFocus.ts'
import { createComplaint } from './complaintWrites.ts'

const MISSING = 'Title and body are required'
const PRIORITY_OPTIONS = [
  { value: 'low', label: 'Low' },
  { value: 'medium', label: 'Medium' },
  { value: 'high', label: 'High' },
]

export function NewComplaintDialog({ instituteId, onClose }: { instituteId: Uuid; onClose: () => void }) {
  const form = useForm({
    blank: { title: '', body: '', category: 'general', priority: 'medium' as ComplaintDto['priority'] },
    keptAs: `complaint ${instituteId}`,
    rules: ({ title, body }) => (title.trim() ? { body: !body.trim() && MISSING } : { title: MISSING }),
    send: ({ title, body, category, priority }) =>
      createComplaint({
        instituteId,
        title: title.trim(),
        body: body.trim(),
        category: category.trim() || 'general',
        priority,
        destination: 'principal_admin',
      }),
    changes: ['complaints'],
    done: 'Complaint created',
    failed: 'Failed to create complaint',
    onClose,
  })
  const { field, errors } = form

  return (
    <FormDialog form={form} size="md" title="New complaint" subtitle="Create a new complaint" submitLabel="Create">
      <Field label="Title" required error={errors.title}>
        <TextInput spellCheck {...field('title')} ref={takeFocus} maxLength={200} placeholder="Short summary" />
      </Field>
      <Field label="Body" required error={errors.body}>
        <TextareaInput {...field('body')} rows={4} placeholder="Details" />
      </Field>
      <FormGrid>
        <Field label="Category">
          <TextInput {...field('category')} maxLength={100} placeholder="general" />
        </Field>
        <Field label="Priority">
          <Select {...field('priority')}>{optionsOf(PRIORITY_OPTIONS)}</Select>
        </Field>
      </FormGrid>
    </FormDialog>
  )
}
