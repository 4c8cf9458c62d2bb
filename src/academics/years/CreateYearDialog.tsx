import type { Uuid } from '../../core/api/wireTypes.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { BLANK_YEAR, YearFields, yearRules } from './YearFields.tsx'
import { yearCodeOf } from './yearRules.ts'
import { createAcademicYear } from './yearWrites.ts'

interface CreateYearDialogProps {
  instituteId: Uuid
  onClose: () => void
}

export function CreateYearDialog({ instituteId, onClose }: CreateYearDialogProps) {
  const form = useForm({
    blank: BLANK_YEAR,
    rules: yearRules,
    send: ({ label, startDate, endDate }) =>
      createAcademicYear({
        instituteId,
        name: label,
        code: yearCodeOf(label),
        startsOn: startDate,
        endsOn: endDate,
        status: 'upcoming',
      }),
    changes: ['academic-years'],
    // The first year of an institute is active at once.
    done: ({ status }) =>
      status === 'active'
        ? 'Academic year created and active'
        : 'Academic year created as Upcoming — activate when ready',
    failed: 'Failed to save academic year',
    onClose,
  })
  return (
    <FormDialog form={form} title="Create Academic Year" size="md">
      <YearFields form={form} />
      <p className="tv-text-small tv-muted">
        Created as <strong>Upcoming</strong>. Type <strong>confirm</strong> when activating.
      </p>
    </FormDialog>
  )
}
