import { ClassSectionAudiencePicker } from '../../academics/audience/ClassSectionAudiencePicker.tsx'
import { formatShortDate } from '../../core/format/dates.ts'
import type { FormOf } from '../../shell/form/useForm.ts'
import { DateField } from '../../shell/kit/dates/DateField.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormError } from '../../shell/kit/fields/FormError.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { NumberField } from '../../shell/kit/fields/NumberField.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { autoEndDate, type ExamPlan, headerOf, sharedMarks, withNewEndDate, withYear } from './examPlan.ts'
import { SubjectOrder } from './SubjectOrder.tsx'
import type { ExamCatalogue } from './useExamCatalogue.ts'

interface ExamPlanFieldsProps {
  form: FormOf<ExamPlan>
  catalogue: ExamCatalogue
}

export function ExamPlanFields({ form, catalogue }: ExamPlanFieldsProps) {
  const { values: plan, errors, field, change } = form
  const { years, sectionsOfYear, subjectNames } = catalogue
  const lastDay = autoEndDate(plan)
  const autoHeader = headerOf({ ...plan, header: null })
  const yearOptions = years.map(({ id, label, status }) => ({ value: id, label: `${label} (${status})` }))

  return (
    <>
      <FormGrid>
        <Field label="Academic year" required error={errors.academicYearId}>
          <Select value={plan.academicYearId} onChange={({ target }) => change(withYear(years, target.value))}>
            {years.length === 0 && <option value="">No academic years</option>}
            {optionsOf(yearOptions)}
          </Select>
        </Field>
        <Field label="Exam name" required error={errors.name}>
          <TextInput ref={takeFocus} {...field('name')} autoComplete="off" />
        </Field>
        <Field className="tv-exam-plan__line" label="Timetable title">
          <TextInput {...field('title')} placeholder="Defaults to exam name" />
        </Field>
        <Field label="Start date" required error={errors.startDate}>
          <DateField
            value={plan.startDate}
            onChange={({ target }) => change(withNewEndDate({ startDate: target.value }))}
          />
        </Field>
        <Field
          label="End date"
          required
          error={errors.endDate}
          hint={
            lastDay
              ? `Auto from subjects (skips holidays): ${formatShortDate(lastDay)}`
              : 'Calculated after selecting subjects'
          }
        >
          <DateField
            value={plan.endDate}
            // If cleared, use the date calculated from the subjects again.
            onChange={({ target }) => change({ endDate: target.value || lastDay })}
          />
        </Field>
        <Field label="Exam timings (from)" error={errors.startTime}>
          <TextInput {...field('startTime')} type="time" />
        </Field>
        <Field label="Exam timings (to)" error={errors.endTime}>
          <TextInput {...field('endTime')} type="time" />
        </Field>
        <Field
          className="tv-exam-plan__line"
          label="Header"
          hint="Auto-fetched from timetable title + dates — edit if needed"
        >
          <TextInput
            value={plan.header ?? autoHeader}
            onChange={({ target }) => change({ header: target.value })}
            placeholder={autoHeader || 'Auto from title and dates'}
          />
        </Field>
      </FormGrid>
      <div className="tv-exam-plan__marks">
        <Field
          label="Total marks"
          required
          error={errors.totalMarks}
          hint="Changing total auto-scales internal (20%) and external (80%)"
        >
          <NumberField min={1} value={plan.totalMarks} onChange={({ target }) => change(sharedMarks(target.value))} />
        </Field>
        <Field label="Internal marks">
          <NumberField {...field('internalMarks')} />
        </Field>
        <Field label="External marks" error={errors.externalMarks}>
          <NumberField {...field('externalMarks')} />
        </Field>
      </div>
      <div className="tv-stack tv-stack--tight">
        <ClassSectionAudiencePicker
          required
          scope={plan.classScope}
          selectedKeys={plan.sectionIds}
          onScopeChange={(classScope) => change({ classScope })}
          onSelectedKeysChange={(sectionIds) => change({ sectionIds })}
          options={sectionsOfYear(plan.academicYearId)}
        />
        <FormError>{errors.sectionIds}</FormError>
      </div>
      <SubjectOrder
        subjectNames={subjectNames}
        plan={plan}
        error={errors.subjectIds}
        onChange={(subjectIds) => change(withNewEndDate({ subjectIds }))}
      />
    </>
  )
}
