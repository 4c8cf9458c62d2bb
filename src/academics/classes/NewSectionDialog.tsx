import type { Uuid } from '../../core/api/wireTypes.ts'
import { useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import type { ClassSectionListItem } from '../../data/classes/classes.ts'
import { useDemoProfile } from '../../data/device/useDemoProfile.ts'
import { type TeacherListItem, useTeacherDirectoryQuery } from '../../data/people/teachers.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useCreateMemory } from '../../shell/form/useCreateMemory.ts'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { NumberField } from '../../shell/kit/fields/NumberField.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { createClassSection } from './createClassSection.ts'
import { collegeSectionNames, isSectionTaken, type SectionNameFields, schoolSectionNames } from './newSection.ts'
import { CollegeNameFields, SchoolNameFields } from './SectionNameFields.tsx'

const USUAL_CAPACITY = 50
const NOBODY: TeacherListItem[] = []

interface NewSectionDialogProps {
  instituteId: Uuid
  /** The existing sections, to refuse duplicates. */
  sections: readonly ClassSectionListItem[]
  onClose: () => void
}

export function NewSectionDialog({ instituteId, sections, onClose }: NewSectionDialogProps) {
  const structure = useDemoProfile().profile.academic
  const isCollege = structure.mode === 'college'
  const { data: teachers = NOBODY } = useTeacherDirectoryQuery(instituteId)
  const { data: years } = useCatalogYearsQuery(instituteId)
  const activeYearId = years?.find(({ status }) => status === 'active')?.id
  const namesOf = (fields: SectionNameFields) =>
    isCollege ? collegeSectionNames(fields, structure) : schoolSectionNames(fields)

  const keptAs = `section ${instituteId}`
  const memory = useCreateMemory(keptAs)
  const form = useForm({
    keptAs,
    memory,
    blank: {
      className: isCollege ? (structure.levels[0]?.label ?? '') : '',
      section: isCollege ? (structure.sections[0] ?? 'A') : '',
      departmentId: structure.departments[0]?.id ?? '',
      room: '',
      classTeacherId: '',
      capacity: USUAL_CAPACITY as number | null,
    },
    rules: (values) => {
      const names = namesOf(values)
      return {
        className: !names.className && 'Enter the class name.',
        section: !names.section && 'Enter the section name.',
      }
    },
    send: (values) =>
      createClassSection(
        {
          instituteId,
          ...namesOf(values),
          capacity: values.capacity || USUAL_CAPACITY,
          room: values.room.trim() || null,
          classTeacherId: values.classTeacherId || null,
        },
        memory,
      ),
    changes: ['classes', 'teachers'],
    done: ({ isTeacherTold }) =>
      isTeacherTold
        ? 'Class section created'
        : 'Class section created, but it is not in the class teacher’s profile yet. Add it there.',
    failed: 'Failed to create class section',
    refreshAfterFailure: true,
    onClose,
  })
  const { values, field, errors } = form
  // After a lost answer, the section may be the one just created.
  const isTaken = !isCollege && !memory.attempt && isSectionTaken(sections, namesOf(values), activeYearId)
  const NameFields = isCollege ? CollegeNameFields : SchoolNameFields

  return (
    <FormDialog
      form={form}
      title={isCollege ? 'New department · year · section' : 'New class section'}
      submitLabel="Create"
      refusal={isTaken && 'This class and section already exists — change the name to continue.'}
    >
      <FormGrid>
        <NameFields structure={structure} form={form} />
        <Field label="Room no" error={errors.room}>
          <TextInput {...field('room')} placeholder="Block A-101" autoComplete="off" />
        </Field>
        <Field label="Class capacity" required error={errors.capacity}>
          <NumberField {...field('capacity')} />
        </Field>
        <Field
          label="Class teacher"
          hint={teachers.length === 0 && 'Optional — onboard teachers later, or leave blank'}
        >
          <Select {...field('classTeacherId')}>
            <option value="">No class teacher yet</option>
            {teachers.map(({ id, name, employeeId }) => (
              <option key={id} value={id}>
                {employeeId === '—' ? name : `${name} · ${employeeId}`}
              </option>
            ))}
          </Select>
        </Field>
      </FormGrid>
    </FormDialog>
  )
}
