import { given } from '../../core/api/changes.ts'
import type { ActiveStatus } from '../../core/api/wireTypes.ts'
import { textOrNull } from '../../core/format/textOrNull.ts'
import type { ClassSectionDetailItem } from '../../data/classes/classes.ts'
import { updateClass, updateSection } from '../../data/classes/classWrites.ts'
import { teacherChoices, useTeacherDirectoryQuery } from '../../data/people/teachers.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { NumberField } from '../../shell/kit/fields/NumberField.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'

const STATUS_OPTIONS = [
  { value: 'active', label: 'Active' },
  { value: 'inactive', label: 'Inactive' },
]

function editFormOf({ room, capacity, sectionStatus, classStatus, classTeacherId }: ClassSectionDetailItem) {
  return {
    room: room === '—' ? '' : room,
    capacity: capacity as number | null,
    sectionStatus,
    classStatus,
    classTeacherId: classTeacherId ?? '',
  }
}

type EditForm = ReturnType<typeof editFormOf>

/**
 * Saves the section and the status of its class, which is stored in the class record. Both requests are sent in
 * parallel, because offline each request waits in the queue.
 */
async function saveSection({ id, classId }: ClassSectionDetailItem, changes: Partial<EditForm>) {
  const { classStatus, ...ofSection } = changes
  await Promise.all([
    Object.keys(ofSection).length > 0 &&
      updateSection(id, {
        room: given(ofSection.room, textOrNull),
        capacity: given(ofSection.capacity, (capacity) => capacity ?? 0),
        status: ofSection.sectionStatus,
        classTeacherId: given(ofSection.classTeacherId, textOrNull),
      }),
    classStatus && updateClass(classId, { status: classStatus as ActiveStatus }),
  ])
}

interface EditSectionDialogProps {
  section: ClassSectionDetailItem
  onClose: () => void
}

export function EditSectionDialog({ section, onClose }: EditSectionDialogProps) {
  const { data: teachers = [] } = useTeacherDirectoryQuery(section.instituteId)
  const form = useForm({
    record: editFormOf(section),
    send: (changes) => saveSection(section, changes),
    changes: ['classes'],
    done: 'Section updated',
    failed: 'Failed to update section',
    refreshAfterFailure: true,
    onClose,
  })
  const { field, errors } = form
  return (
    <FormDialog form={form} title="Edit section" subtitle="Update section and class status">
      <FormGrid>
        <Field label="Room" error={errors.room}>
          <TextInput {...field('room')} autoComplete="off" />
        </Field>
        <Field label="Capacity" error={errors.capacity}>
          <NumberField {...field('capacity')} />
        </Field>
        <Field label="Section status">
          <Select {...field('sectionStatus')}>{optionsOf(STATUS_OPTIONS)}</Select>
        </Field>
        <Field label="Class status" hint="For all sections of the class">
          <Select {...field('classStatus')}>{optionsOf(STATUS_OPTIONS)}</Select>
        </Field>
        <Field label="Class teacher (homeroom)">
          <Select {...field('classTeacherId')}>
            <option value="">— Not assigned —</option>
            {optionsOf(
              teacherChoices(teachers.filter(({ id, status }) => status === 'active' || id === section.classTeacherId)),
            )}
          </Select>
        </Field>
      </FormGrid>
    </FormDialog>
  )
}
