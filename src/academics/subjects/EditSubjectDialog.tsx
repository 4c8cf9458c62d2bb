import { useState } from 'react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import type { SubjectDto, SubjectListItem } from '../../data/academics/subjects.ts'
import { classCodeFromName } from '../../data/classes/classNames.ts'
import { SUBJECT_CATEGORIES } from '../../data/device/subjectOptions.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { ChoiceTiles } from '../../shell/kit/fields/ChoiceTiles.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { NumberField } from '../../shell/kit/fields/NumberField.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { SUBJECT_STATUS_OPTIONS } from './SubjectStatusBadge.tsx'
import { explainConflict, nameErrors, USUAL_PERIODS } from './subjectForm.ts'
import { updateSubject } from './subjectWrites.ts'
import { useSubjectClasses } from './useSubjectClasses.ts'

interface EditSubjectDialogProps {
  subject: SubjectListItem
  onClose: () => void
}

export function EditSubjectDialog({ subject, onClose }: EditSubjectDialogProps) {
  const classes = useSubjectClasses(useInstituteContext().activeInstituteId)
  const { options = [] } = classes
  // The classes as they were when the dialog opened, even if a colleague changes them meanwhile.
  const [grades] = useState(subject.grades)
  const codes = new Set(grades.map((code) => code.toLowerCase()))
  const chosen = options.map(({ value }) => value).filter((code) => codes.has(code.toLowerCase()))
  const form = useForm({
    record: {
      name: subject.name,
      code: subject.code === '—' ? '' : subject.code,
      category: subject.category,
      periodsPerWeek: subject.periodsPerWeek as number | null,
      classCodes: chosen,
      status: subject.status as string,
    },
    rules: (values) => ({
      ...nameErrors(values),
      classCodes: chosen.length > 0 && values.classCodes.length === 0 && 'Select at least one class.',
    }),
    send: ({ periodsPerWeek, classCodes, status, ...texts }) =>
      explainConflict(
        updateSubject(subject.id, {
          ...texts,
          periodsPerWeek: periodsPerWeek === null ? USUAL_PERIODS : periodsPerWeek,
          applicableClassCodes: classCodes,
          previous: classCodes && { applicableClassCodes: grades },
          status: status as SubjectDto['status'] | undefined,
        }),
      ),
    // Refetch the teachers too, because their records contain subject names.
    changes: ['subjects', 'teachers'],
    done: 'Subject updated',
    failed: 'Failed to save subject',
    onClose,
  })
  const { values, change, field, errors } = form

  return (
    <FormDialog
      form={form}
      size="lg"
      title="Edit subject"
      subtitle="Update subject details — changes apply to timetable generation"
      submitLabel="Save changes"
    >
      <FormGrid>
        <Field label="Subject name" required error={errors.name}>
          <TextInput {...field('name')} placeholder="Mathematics" autoComplete="off" />
        </Field>
        <Field label="Subject code" required error={errors.code}>
          <TextInput {...field('code')} autoComplete="off" />
        </Field>
        <Field label="Periods per week" error={errors.periodsPerWeek}>
          <NumberField {...field('periodsPerWeek')} min={1} max={12} placeholder={String(USUAL_PERIODS)} />
        </Field>
        <Field label="Category">
          <Select {...field('category')}>
            {SUBJECT_CATEGORIES.map((name) => (
              <option key={name}>{name}</option>
            ))}
          </Select>
        </Field>
        <Field label="Status">
          <Select {...field('status')}>{optionsOf(SUBJECT_STATUS_OPTIONS)}</Select>
        </Field>
      </FormGrid>
      <ChoiceTiles
        label="Select classes"
        required
        error={errors.classCodes}
        options={options.map(({ value, label }) => ({
          value,
          label,
          hint: classCodeFromName(label) === value ? undefined : value,
        }))}
        chosen={values.classCodes}
        // Keep the list's order, so that ticking and unticking a class leaves the form unchanged.
        onChange={(ticked) =>
          change({ classCodes: options.map(({ value }) => value).filter((code) => ticked.includes(code)) })
        }
        empty={emptyText(classes)}
      />
    </FormDialog>
  )
}

function emptyText({ options, hasFailed }: ReturnType<typeof useSubjectClasses>) {
  if (hasFailed) return 'Could not load class options for subjects'
  return options ? 'Create classes first, then select them here.' : 'Loading classes…'
}
