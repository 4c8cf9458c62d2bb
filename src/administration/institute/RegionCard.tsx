import type { Uuid } from '../../core/api/wireTypes.ts'
import { fullMoment } from '../../core/format/dateFormat.ts'
import { type InstituteSettingsDto, updateInstituteSettings } from '../../core/institute/records.ts'
import { CardForm } from '../../shell/form/CardForm.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'

interface RegionCardProps {
  instituteId: Uuid
  settings: InstituteSettingsDto
}

/** The institute's time zone and locale. */
export function RegionCard({ instituteId, settings: { timezone, locale, updatedAt } }: RegionCardProps) {
  const form = useForm({
    record: { timezone, locale },
    rules: (values) => ({
      timezone: !values.timezone.trim() && 'Timezone is required',
      locale: !values.locale.trim() && 'Locale is required',
    }),
    send: (changes) => updateInstituteSettings(instituteId, changes),
    changes: ['institute'],
    done: 'Institute settings saved',
    failed: 'Failed to save settings',
  })
  const { errors, field } = form
  return (
    <CardForm
      form={form}
      title="Settings"
      hint="Institute settings"
      submitLabel={form.busy ? 'Saving…' : 'Save settings'}
    >
      <Field label="Timezone" required error={errors.timezone}>
        <TextInput placeholder="Asia/Kolkata" {...field('timezone')} />
      </Field>
      <Field label="Locale" required error={errors.locale}>
        <TextInput placeholder="en-IN" {...field('locale')} />
      </Field>
      <p className="tv-muted tv-text-small">Updated {fullMoment(updatedAt)}</p>
    </CardForm>
  )
}
