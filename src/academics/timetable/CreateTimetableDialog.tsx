import { Plus } from 'lucide-react'
import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import { type TimetableSlotItem, useTimetableReadQuery } from '../../data/academics/timetable.ts'
import { useClosedYearRefusal } from '../../data/academics/useClosedYearRefusal.ts'
import { byId } from '../../data/byId.ts'
import { type ClassDto, type SectionDto, sectionName } from '../../data/classes/classes.ts'
import { sortedSections } from '../../data/classes/classOptions.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { ConfirmDialog } from '../../shell/kit/panels/ConfirmDialog.tsx'
import { takeSelectFocus } from '../../shell/kit/panels/takeFocus.ts'
import { OptionCardGroup } from '../OptionCardGroup.tsx'
import { sectionChoices } from '../roster/yearClasses.ts'
import { BellScheduleEditor } from './BellScheduleEditor.tsx'
import { type BellSchedule, defaultBellSchedule } from './bellSchedule.ts'
import { firstError } from './scheduleEdits.ts'
import { buildScheduleView, scheduleSummary } from './scheduleView.ts'
import { timetableClassOptions } from './sectionOptions.ts'
import { loadInstituteBellSchedule, saveInstituteBellSchedule, saveSectionBellSchedule } from './storedSchedules.ts'
import { buildWeek, slotsWithoutPlace } from './week.ts'

interface CreateTimetableDialogProps {
  instituteId: Uuid
  classes: readonly ClassDto[]
  sections: readonly SectionDto[]
  /** Preselected when the dialog is opened from a section without a timetable. */
  sectionId?: Uuid
  onCreated: (sectionId: Uuid) => void
  onClose: () => void
}

type Template = 'institute' | 'own'

const isActive = ({ status }: SectionDto) => status === 'active'

/** Stores a section's school day on this device. The service learns about the timetable with its first period. */
export function CreateTimetableDialog({
  instituteId,
  classes,
  sections,
  sectionId = '',
  onCreated,
  onClose,
}: CreateTimetableDialogProps) {
  const refuseClosedYear = useClosedYearRefusal(instituteId)
  const { data: years = [] } = useCatalogYearsQuery(instituteId)
  const classOptions = timetableClassOptions(classes, years)
  const [templateSummary] = useState(() => scheduleSummary(buildScheduleView(loadInstituteBellSchedule())))
  const [blank] = useState(() => ({
    classId: sections.find(({ id }) => id === sectionId)?.classId ?? '',
    sectionId,
    template: 'institute' as Template,
    schedule: defaultBellSchedule(),
  }))

  const form = useForm({
    blank,
    rules: ({ classId, sectionId, template, schedule }) => ({
      classId: !classId && 'Select a class.',
      sectionId: !sectionId && 'Select a section.',
      schedule: template === 'own' && firstError(schedule),
    }),
    send: async ({ classId, sectionId, template, schedule }) => {
      await refuseClosedYear(classes.find(({ id }) => id === classId)!.academicYearId)
      const chosen = chosenSchedule({ template, schedule })
      if (!saveSectionBellSchedule(sectionId, chosen, instituteId))
        throw new Error('Timetable not created: this browser is out of storage space or is not allowed to save data.')
      if (template === 'institute') saveInstituteBellSchedule(chosen)
      return sectionId
    },
    // The page shows its own message when it opens the new timetable.
    done: () => null,
    failed: 'Timetable not created',
    onClose,
    onSaved: (sectionId) => sectionId && onCreated(sectionId),
  })
  const { values, field, change, errors } = form
  const section = sections.find(({ id }) => id === values.sectionId)
  const { data: timetables } = useTimetableReadQuery(instituteId)
  const slots = timetables?.bundle?.slots.filter((slot) => slot.sectionId === section?.id) ?? []
  const [isAsking, setIsAsking] = useState(false)
  const save = () => (slots.length > 0 && form.check() ? setIsAsking(true) : form.save())

  return (
    <FormDialog
      form={{ ...form, save }}
      title="Create timetable"
      subtitle="Select class and section, then use a previous template or configure new timings"
      submitLabel={
        <>
          <Plus aria-hidden="true" /> Create table
        </>
      }
    >
      <div className="tv-stack">
        <FormGrid ref={takeSelectFocus}>
          <Field label="Select class" required error={errors.classId}>
            <Select value={values.classId} onChange={({ target }) => change({ classId: target.value, sectionId: '' })}>
              <option value="">Select class</option>
              {optionsOf(classOptions)}
            </Select>
          </Field>
          <Field label="Select section" required error={errors.sectionId}>
            <Select {...field('sectionId')} disabled={!values.classId}>
              <option value="">Select section</option>
              {optionsOf(sectionChoices(sortedSections(sections.filter(isActive), values.classId)))}
            </Select>
          </Field>
        </FormGrid>
        {section && (
          <p className="tv-text-small">
            <span className="tv-muted">Creating for</span>{' '}
            <span className="tv-strong">{sectionName(section, byId(classes))}</span>
          </p>
        )}
      </div>
      <OptionCardGroup
        label="Use existing template?"
        options={[
          { value: 'institute', label: 'Use previous template', description: `Default · ${templateSummary}` },
          { value: 'own', label: 'New template (timings)', description: 'Select custom for this class' },
        ]}
        value={values.template}
        onChange={(template) => change({ template })}
      />
      {values.template === 'own' && (
        <BellScheduleEditor value={values.schedule} onChange={(schedule) => change({ schedule })} />
      )}
      {isAsking && section && (
        <ConfirmDialog
          title={`Replace the timings of ${sectionName(section, byId(classes))}?`}
          subtitle={`It already has ${counted(slots.length, 'period')}.`}
          confirmLabel="Replace timings"
          onConfirm={() => {
            setIsAsking(false)
            form.save()
          }}
          onClose={() => setIsAsking(false)}
        >
          <div className="tv-stack tv-stack--tight">
            <p>Existing periods keep their own times. The week shows where these differ from the new timings.</p>
            <PeriodsWithoutPlace schedule={chosenSchedule(values)} slots={slots} />
          </div>
        </ConfirmDialog>
      )}
    </FormDialog>
  )
}

const chosenSchedule = ({ template, schedule }: { template: Template; schedule: BellSchedule }) =>
  template === 'own' ? schedule : loadInstituteBellSchedule()

/** Warns about periods that the new week does not show, although students still see them. */
function PeriodsWithoutPlace({ schedule, slots }: { schedule: BellSchedule; slots: TimetableSlotItem[] }) {
  const { length } = slotsWithoutPlace(buildWeek(schedule, slots), slots)
  if (length === 0) return null
  return (
    <p className="tv-warning-text">
      {counted(length, 'period')} will not fit into the new week, but will still be visible to students. Edit or delete
      what does not fit in the list below the week.
    </p>
  )
}
