import { useCatalogSubjectsQuery } from '../../data/academics/subjects.ts'
import { useClosedYearRefusal } from '../../data/academics/useClosedYearRefusal.ts'
import type { ClassSectionDetailItem } from '../../data/classes/classes.ts'
import { teacherChoices, useTeacherDirectoryQuery } from '../../data/people/teachers.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { createTimetableAssignment } from '../timetable/timetableWrites.ts'

interface AssignTeacherDialogProps {
  section: ClassSectionDetailItem
  onClose: () => void
}

export function AssignTeacherDialog({ section, onClose }: AssignTeacherDialogProps) {
  const { id: sectionId, instituteId, academicYearId, classId } = section
  const { data: teachers = [] } = useTeacherDirectoryQuery(instituteId)
  const { data: subjects = [] } = useCatalogSubjectsQuery(instituteId)
  const refuseClosedYear = useClosedYearRefusal(instituteId, academicYearId)
  const form = useForm({
    blank: { teacherId: '', subjectId: '' },
    rules: ({ teacherId, subjectId }) => ({
      teacherId: !teacherId && 'Choose a teacher.',
      subjectId: !subjectId && 'Choose a subject.',
    }),
    async send(chosen) {
      await refuseClosedYear(academicYearId, 'Open the section of the new year instead.')
      const place = { instituteId, academicYearId, classId, sectionId }
      return createTimetableAssignment({ ...place, ...chosen, status: 'active' })
    },
    changes: ['teachers'],
    done: 'Teacher assigned to section',
    failed: 'Failed to assign teacher',
    onClose,
  })
  const { field, errors } = form
  return (
    <FormDialog form={form} title="Assign teacher to section" subtitle={section.name} submitLabel="Assign" size="md">
      <Field label="Teacher" required error={errors.teacherId}>
        <Select {...field('teacherId')}>
          <option value="">Choose teacher</option>
          {optionsOf(teacherChoices(teachers.filter(({ status }) => status === 'active')))}
        </Select>
      </Field>
      <Field label="Subject" required error={errors.subjectId}>
        <Select {...field('subjectId')}>
          <option value="">Choose subject</option>
          {subjects
            .filter(({ status }) => status === 'active')
            .map(({ id, name, code }) => (
              <option key={id} value={id}>
                {name} · {code}
              </option>
            ))}
        </Select>
      </Field>
      <p className="tv-text-small tv-muted">An assignment cannot be taken back.</p>
    </FormDialog>
  )
}
