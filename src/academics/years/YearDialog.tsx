import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { type AcademicYearListItem, useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { DateField } from '../../shell/kit/dates/DateField.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { yearCodeOf } from './yearRules.ts'
import { createAcademicYear, updateAcademicYear } from './yearWrites.ts'

interface YearDialogProps {
  /** Undefined for a new year. */
  year?: AcademicYearListItem
  onClose: () => void
}

export function YearDialog({ year, onClose }: YearDialogProps) {
  const instituteId = useInstituteContext().activeInstituteId ?? ''
  const { data: knownYears } = useCatalogYearsQuery(instituteId)
  const years = knownYears ?? []
  const form = useForm({
    blank: { label: '', startDate: '', endDate: '' },
    record: year && { label: year.label, startDate: year.startDate, endDate: year.endDate },
    rules: ({ label, startDate, endDate }) => ({
      label: !label.trim() && 'Enter a label.',
      startDate: !startDate && 'Enter the start date.',
      endDate: !endDate ? 'Enter the end date.' : endDate < startDate && 'End date must be on or after start date',
    }),
    send: ({ label: name, startDate: startsOn, endDate: endsOn }, { label, startDate, endDate }) =>
      year
        ? updateAcademicYear(year.id, { name, startsOn, endsOn })
        : createAcademicYear({
            instituteId,
            name: label,
            code: yearCodeOf(label, years),
            startsOn: startDate,
            endsOn: endDate,
            status: 'upcoming',
          }),
    changes: ['academic-years'],
    done({ status }) {
      if (year) return 'Academic year updated'
      // The service activates the first year of an institute immediately.
      return status === 'active'
        ? 'Academic year created and active'
        : 'Academic year created as Upcoming — activate when ready'
    },
    failed: 'Failed to save academic year',
    onClose,
  })
  const { field, errors } = form
  return (
    <FormDialog form={form} title={year ? 'Edit Academic Year' : 'Create Academic Year'} size="md">
      <Field label="Label" required error={errors.label}>
        <TextInput {...field('label')} placeholder="e.g. 2028-2029" maxLength={100} />
      </Field>
      <FormGrid>
        <Field label="Start date" required error={errors.startDate}>
          <DateField {...field('startDate')} />
        </Field>
        <Field label="End date" required error={errors.endDate}>
          <DateField {...field('endDate')} />
        </Field>
      </FormGrid>
      {!year && (
        <p className="tv-text-small tv-muted">
          {knownYears?.length === 0 ? (
            'The first year activates automatically.'
          ) : (
            <>
              Created as <strong>Upcoming</strong>. Type <strong>confirm</strong> when activating.
            </>
          )}
        </p>
      )}
    </FormDialog>
  )
}
