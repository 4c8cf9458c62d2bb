import { X } from 'lucide-react'
import { useRef, useState } from 'react'
import { AudienceClasses } from '../../academics/audience/AudienceClasses.tsx'
import { AudienceSelect } from '../../academics/audience/AudienceSelect.tsx'
import type { AudienceOptions } from '../../academics/audience/useClassSectionAudienceOptions.ts'
import { instituteMinute } from '../../core/format/dates.ts'
import { currentDate } from '../../core/timing/clock.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { keepUnsent } from '../../shell/form/keepUnsent.ts'
import type { FormOf } from '../../shell/form/useForm.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { DateTimePicker12h } from '../../shell/kit/dates/DateTimePicker12h.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { IconButton } from '../../shell/kit/IconButton.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { type AnnouncementForm, PIN_LABELS, type Pin } from './announcementForm.ts'

interface AnnouncementDialogProps {
  form: FormOf<AnnouncementForm>
  audience: AudienceOptions
  pins: readonly Pin[]
  /** Texts used while no schedule is set. Null for a published announcement, which cannot be scheduled. */
  unscheduled: { label: string; placeholder: string; hint: string } | null
  saveDraft?: () => void
  /** Publishes the announcement, but keeps its text in the form, to publish it for another class too. */
  saveAndGoOn?: (onSaved: () => void) => void
}

export function AnnouncementDialog(props: AnnouncementDialogProps) {
  const { form, audience, pins, unscheduled, saveDraft, saveAndGoOn } = props
  const { values, field, errors, change, busy } = form
  const [now] = useState(() => instituteMinute(currentDate()))
  const classes = useRef<HTMLDivElement>(null)
  return (
    <FormDialog
      form={form}
      title="Compose announcement"
      submitLabel={values.schedule ? 'Schedule' : (unscheduled?.label ?? 'Save changes')}
      extraAction={
        <>
          {saveDraft && (
            <Button type="button" disabled={busy} onClick={saveDraft}>
              Save draft
            </Button>
          )}
          {saveAndGoOn && (
            <Button
              type="button"
              disabled={busy}
              onClick={() =>
                saveAndGoOn(() => classes.current?.querySelector<HTMLElement>('[role="combobox"]')?.focus())
              }
            >
              Publish & next class
            </Button>
          )}
        </>
      }
    >
      <Field label="Title" required error={errors.title}>
        <TextInput
          spellCheck
          {...field('title')}
          ref={takeFocus}
          placeholder="Subject"
          autoComplete="off"
          maxLength={200}
          onKeyDown={keepUnsent}
        />
      </Field>
      <Field label="Body" required error={errors.body}>
        <TextareaInput {...field('body')} rows={6} placeholder="Write the announcement…" />
      </Field>
      <FormGrid>
        <Field label="Visibility" required>
          <AudienceSelect choice={values} onChange={change} />
        </Field>
        <Field label="Pin to top">
          <Select {...field('pinning')}>
            {pins.map((pin) => (
              <option key={pin} value={pin}>
                {PIN_LABELS[pin]}
              </option>
            ))}
          </Select>
        </Field>
      </FormGrid>
      {values.audience === 'Classes' && (
        <div ref={classes} className="tv-form-stack">
          <AudienceClasses choice={values} onChange={change} audience={audience} error={errors.sectionKeys} />
        </div>
      )}
      {unscheduled && (
        <Field label="Schedule" hint={`${unscheduled.hint} · 12-hour AM/PM`} error={errors.schedule}>
          <div className="tv-row tv-row--nowrap">
            <DateTimePicker12h
              value={values.schedule}
              min={now}
              placeholder={unscheduled.placeholder}
              onChange={(schedule) => change({ schedule })}
            />
            {values.schedule && (
              <IconButton
                label="Remove schedule"
                onClick={(event) => {
                  // Clearing the schedule removes this button. Without `preventDefault`, older browsers would then act
                  // as if the field's label was clicked.
                  event.preventDefault()
                  change({ schedule: '' })
                }}
              >
                <X />
              </IconButton>
            )}
          </div>
        </Field>
      )}
    </FormDialog>
  )
}
