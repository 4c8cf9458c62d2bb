import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DocumentTemplateItem } from '../../data/documents/documentTemplates.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { createDocumentTemplate } from '../templateWrites.ts'
import { updateDocumentTemplate } from './paperWrites.ts'

const BLANK = { name: '', kind: 'document' as DocumentTemplateItem['kind'], category: 'official', description: '' }

interface TemplateDialogProps {
  instituteId: Uuid
  /** Undefined when creating a template. */
  template: DocumentTemplateItem | undefined
  onClose: () => void
}

export function TemplateDialog({ instituteId, template, onClose }: TemplateDialogProps) {
  const form = useForm({
    blank: BLANK,
    record: template && {
      name: template.name,
      kind: template.kind,
      category: template.categoryId,
      description: template.description,
    },
    rules: ({ name }) => ({ name: !name.trim() && 'Template name is required' }),
    send: async (changes, { kind, name, category, description }) =>
      template
        ? updateDocumentTemplate(template.id, changes)
        : createDocumentTemplate({
            instituteId,
            type: kind,
            name,
            description: description.trim() || null,
            category: category.trim() || null,
            activateNow: false,
          }),
    changes: ['documents'],
    done: template ? 'Template updated' : 'Template created as draft',
    failed: template ? 'Failed to update template' : 'Failed to create template',
    onClose,
  })
  const { field, errors } = form
  return (
    <FormDialog
      form={form}
      size="md"
      title={template ? 'Edit template' : 'New document template'}
      subtitle={template ? template.name : 'Creates a draft template for review'}
      submitLabel={template ? 'Save' : 'Create draft'}
    >
      <Field label="Name" required error={errors.name}>
        <TextInput {...field('name')} ref={takeFocus} maxLength={200} />
      </Field>
      <FormGrid>
        {!template && (
          <Field label="Type">
            <Select {...field('kind')}>
              <option value="document">Document (incl. Transfer Certificate)</option>
              <option value="report">Report</option>
            </Select>
          </Field>
        )}
        <Field label="Category">
          <TextInput {...field('category')} maxLength={100} />
        </Field>
      </FormGrid>
      <Field label="Description">
        <TextareaInput {...field('description')} rows={2} maxLength={1000} />
      </Field>
    </FormDialog>
  )
}
