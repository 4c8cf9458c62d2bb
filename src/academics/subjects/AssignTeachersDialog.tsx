import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { isYearOver, useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import { useClosedYearRefusal } from '../../data/academics/useClosedYearRefusal.ts'
import { byId } from '../../data/byId.ts'
import { NO_CLASSES, useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { buildClassSelectOptions, buildSectionSelectOptions } from '../../data/classes/classOptions.ts'
import { teacherChoices, useTeacherDirectoryQuery } from '../../data/people/teachers.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { createTimetableAssignment } from '../timetable/timetableWrites.ts'
import { CurrentTeachers } from './CurrentTeachers.tsx'
import type { SubjectRow } from './useSubjectRows.ts'

interface AssignTeachersDialogProps {
  subject: SubjectRow
  onClose: () => void
}

/**
 * Assigns a teacher to the subject in one section. Only the year is preselected, because an assignment cannot be
 * undone.
 */
export function AssignTeachersDialog({ subject, onClose }: AssignTeachersDialogProps) {
  const instituteId = useInstituteContext().activeInstituteId ?? ''
  const refuseClosedYear = useClosedYearRefusal(instituteId)
  const { data: years = [] } = useCatalogYearsQuery(instituteId)
  const { data: teachers = [], isError: lacksTeachers } = useTeacherDirectoryQuery(instituteId)
  const { data: catalogue = NO_CLASSES } = useCatalogClassesQuery(instituteId)
  const openYears = years.filter((year) => !isYearOver(year))
  const form = useForm({
    blank: { academicYearId: openYears[0]?.id ?? '', classId: '', sectionId: '', teacherId: '' },
    rules: ({ academicYearId, classId, sectionId, teacherId }) => ({
      academicYearId: !academicYearId && 'Choose a year.',
      classId: !classId && 'Choose a class.',
      sectionId: !sectionId && 'Choose a section.',
      teacherId: !teacherId && 'Choose a teacher.',
    }),
    async send(chosen) {
      await refuseClosedYear(chosen.academicYearId, 'Choose the year and the class again.')
      return createTimetableAssignment({ instituteId, subjectId: subject.id, ...chosen, status: 'active' })
    },
    changes: ['teachers'],
    done: 'Teacher assigned to subject section',
    failed: 'Failed to assign teacher',
    onClose,
  })
  const { values, change, field, errors } = form
  const { academicYearId, classId } = values

  const classes = catalogue.classes.filter((level) => level.academicYearId === academicYearId)
  const classesById = byId(classes)
  const sectionsOf = (id: string) => buildSectionSelectOptions(id, catalogue.sections, classesById)

  return (
    <FormDialog
      form={form}
      size="lg"
      title={`Assign teachers · ${subject.name}`}
      subtitle={`${subject.code} · assign a teacher to a class section`}
      submitLabel="Assign teacher"
    >
      <FormGrid>
        <Field label="Academic year" required error={errors.academicYearId}>
          <Select
            value={academicYearId}
            onChange={({ target }) => change({ academicYearId: target.value, classId: '', sectionId: '' })}
          >
            {openYears.map(({ id, label }) => (
              <option key={id} value={id}>
                {label}
              </option>
            ))}
          </Select>
        </Field>
        <Field
          label="Teacher"
          required
          error={errors.teacherId}
          hint={lacksTeachers && teachers.length === 0 && 'The teachers could not be loaded.'}
        >
          <Select {...field('teacherId')}>
            <option value="">Choose teacher</option>
            {optionsOf(teacherChoices(teachers.filter(({ status }) => status === 'active')))}
          </Select>
        </Field>
        <Field label="Class" required error={errors.classId}>
          <Select
            value={classId}
            onChange={({ target }) =>
              change({ classId: target.value, sectionId: sectionsOf(target.value)[0]?.id ?? '' })
            }
          >
            <option value="">Choose class</option>
            {buildClassSelectOptions(classes).map(({ id, label }) => (
              <option key={id} value={id}>
                {label}
              </option>
            ))}
          </Select>
        </Field>
        <Field label="Section" required error={errors.sectionId}>
          <Select {...field('sectionId')}>
            <option value="">Choose section</option>
            {sectionsOf(classId).map(({ id, label }) => (
              <option key={id} value={id}>
                {label}
              </option>
            ))}
          </Select>
        </Field>
      </FormGrid>
      <p className="tv-text-small tv-muted">
        Assignments are stored as timetable teacher assignments (section-scoped). They cannot be taken back.
      </p>
      <CurrentTeachers
        teachers={subject.teachers?.filter((teacher) => teacher.academicYearId === academicYearId)}
        catalogue={catalogue}
      />
    </FormDialog>
  )
}
