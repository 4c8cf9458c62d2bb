import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { SubjectListItem } from '../../data/academics/subjects.ts'
import { useDemoProfile } from '../../data/device/useDemoProfile.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { selectText } from '../../shell/kit/fields/selectText.ts'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import {
  explainConflict,
  freeSubjectOptions,
  nameErrors,
  nextSubject,
  USUAL_PERIODS,
  withNewName,
} from './subjectForm.ts'
import { createSubject } from './subjectWrites.ts'
import { useSubjectClasses } from './useSubjectClasses.ts'

interface NewSubjectDialogProps {
  instituteId: Uuid
  /** The existing subjects, whose codes are taken. */
  subjects: readonly SubjectListItem[]
  onClose: () => void
}

export function NewSubjectDialog({ instituteId, subjects, onClose }: NewSubjectDialogProps) {
  const { mode, levels } = useDemoProfile().profile.academic
  const classes = useSubjectClasses(instituteId)
  // Fixed when the dialog opens, so that a colleague's new subject does not change the form while the user types.
  const [options] = useState(() => freeSubjectOptions(subjects))
  const [{ name, code }] = useState(() => nextSubject(options, subjects) ?? { name: '', code: '' })

  /** The class that the new subject is for. Without classes, it is the first level of the institute's structure. */
  const firstClass = classes.options && (classes.options[0]?.value ?? levels[0]?.label)
  const form = useForm({
    blank: { name, code },
    rules: nameErrors,
    send: (typed) =>
      explainConflict(
        createSubject({
          instituteId,
          ...typed,
          category: 'Core',
          periodsPerWeek: USUAL_PERIODS,
          applicableClassCodes: firstClass ? [firstClass] : [],
          status: 'active',
        }),
      ),
    changes: ['subjects'],
    done: 'Subject created',
    failed: 'Failed to save subject',
    onClose,
  })
  const { values, change, field, errors } = form

  return (
    <FormDialog
      form={form}
      size="lg"
      title="New subject"
      subtitle={`Courses appear in timetable auto-generation for selected ${mode === 'college' ? 'years' : 'grades'}`}
      submitLabel="Create subject"
    >
      <FormGrid>
        <Field label="Subject name" required error={errors.name}>
          <TextInput
            ref={takeFocus}
            value={values.name}
            placeholder="Mathematics"
            autoComplete="off"
            onFocus={({ target }) => selectText(target)}
            onChange={({ target }) => change((before) => withNewName(before, target.value, options))}
          />
        </Field>
        <Field label="Subject code" required error={errors.code}>
          <TextInput {...field('code')} autoComplete="off" />
        </Field>
      </FormGrid>
      {classes.options && classes.options.length > 1 && (
        <p className="tv-text-small">
          This subject will be taught in <strong>{classes.options[0]!.label}</strong>. To choose other classes, open
          Edit in its row afterwards.
        </p>
      )}
      <p className="tv-text-small tv-muted">
        Only name and code are required. Assign teachers from Teachers or Timetable later.
      </p>
    </FormDialog>
  )
}
