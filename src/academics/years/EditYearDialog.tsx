import type { AcademicYearListItem } from '../../data/academicYears.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { YearFields, yearRules } from './YearFields.tsx'
import { updateAcademicYear } from './yearWrites.ts'

interface EditYearDialogProps {
  year: AcademicYearListItem
  onClose: () => void
}

export function EditYearDialog({ year, onClose }: EditYearDialogProps) {
  const { id, label, startDate, endDate } = year
  const form = useForm({
    record: { label, startDate, endDate },
    rules: yearRules,
    send: (changes) =>
      updateAcademicYear(id, { name: changes.label, startsOn: changes.startDate, endsOn: changes.endDate }),
    changes: ['academic-years'],
    done: 'Academic year updated',
    failed: 'Failed to save academic year',
    onClose,
  })
  return (
    <FormDialog form={form} title="Edit Academic Year" size="md">
      <YearFields form={form} />
    </FormDialog>
  )
}
