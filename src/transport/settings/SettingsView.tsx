import type { Uuid } from '../../core/api/wireTypes.ts'
import {
  DEFAULT_SCHOOL_NOTIFICATION_RADIUS_M,
  DEFAULT_STOP_NOTIFICATION_RADIUS_M,
  MAX_NOTIFICATION_RADIUS_M,
  MIN_NOTIFICATION_RADIUS_M,
  type TransportSettings,
  type TransportWeekday,
  useTransportSettingsQuery,
} from '../../data/transport/transportSettings.ts'
import { CardForm } from '../../shell/form/CardForm.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Checkbox } from '../../shell/kit/fields/Checkbox.tsx'
import { ChoiceTiles } from '../../shell/kit/fields/ChoiceTiles.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FieldGroup } from '../../shell/kit/fields/FieldGroup.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { NumberField } from '../../shell/kit/fields/NumberField.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { RecordState } from '../../shell/kit/RecordState.tsx'
import { useRecord } from '../../shell/kit/useRecord.ts'
import { saveTransportSettings } from '../transportWrites.ts'
import { SchoolPlace } from './SchoolPlace.tsx'
import './settings.css'

const TEXTS = {
  loading: 'Loading transport settings…',
  empty: 'No transport settings yet.',
  needsInstitute: 'Select an institute to load transport settings.',
  forbidden: 'You do not have access to transport settings for this institute.',
  error: 'Failed to load transport settings.',
}

const WEEK: readonly TransportWeekday[] = ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun']

export const component = institutePage({}, function SettingsView({ instituteId }) {
  const record = useRecord(useTransportSettingsQuery(instituteId))
  if (!record.settings || !instituteId) return <RecordState record={record} texts={TEXTS} />
  return <SettingsForm instituteId={instituteId} settings={record.settings} />
})

function SettingsForm({ instituteId, settings }: { instituteId: Uuid; settings: TransportSettings }) {
  const { schoolLatitude: lat, schoolLongitude: lng } = settings
  const form = useForm({
    // Latitude and longitude are one value, because they always change together.
    record: { ...settings, place: lat === null || lng === null ? null : { lat, lng } },
    rules: ({ defaultNotificationRadiusM, schoolNotificationRadiusM }) => ({
      defaultNotificationRadiusM:
        defaultNotificationRadiusM < MIN_NOTIFICATION_RADIUS_M && 'Normal stop radius should be at least 20m',
      schoolNotificationRadiusM:
        schoolNotificationRadiusM < MIN_NOTIFICATION_RADIUS_M && 'School stop radius should be at least 20m',
    }),
    send: ({ place, ...changes }) =>
      saveTransportSettings({
        instituteId,
        ...changes,
        previous: changes.workingDays && { workingDays: settings.workingDays },
        ...(place !== undefined && { schoolLatitude: place?.lat ?? null, schoolLongitude: place?.lng ?? null }),
      }),
    changes: ['transport'],
    done: 'Transport settings saved',
    failed: 'Failed to save settings',
  })
  const { values, change, errors } = form

  return (
    <CardForm
      form={form}
      title="Transport settings"
      hint="Defaults for stops and trip planning"
      submitLabel="Save settings"
    >
      <SchoolPlace place={values.place} schoolLocationLabel={values.schoolLocationLabel} onChange={change} />
      <FormGrid>
        <Field
          label="School stop radius (m)"
          hint={`Approach radius for the school endpoint only. Default ${DEFAULT_SCHOOL_NOTIFICATION_RADIUS_M}m.`}
          error={errors.schoolNotificationRadiusM}
        >
          <NumberField
            min={1}
            max={MAX_NOTIFICATION_RADIUS_M}
            value={values.schoolNotificationRadiusM}
            onChange={({ target }) =>
              change({ schoolNotificationRadiusM: target.value ?? DEFAULT_SCHOOL_NOTIFICATION_RADIUS_M })
            }
          />
        </Field>
        <Field
          label="Normal stop radius (m)"
          hint={`Default for student pickup/drop stops. Default ${DEFAULT_STOP_NOTIFICATION_RADIUS_M}m.`}
          error={errors.defaultNotificationRadiusM}
        >
          <NumberField
            min={1}
            max={MAX_NOTIFICATION_RADIUS_M}
            value={values.defaultNotificationRadiusM}
            onChange={({ target }) =>
              change({ defaultNotificationRadiusM: target.value ?? DEFAULT_STOP_NOTIFICATION_RADIUS_M })
            }
          />
        </Field>
        <Field label="Pickup buffer (minutes)" hint="Lead time before scheduled pickup">
          <NumberField
            max={240}
            value={values.defaultPickupBufferMins}
            onChange={({ target }) => change({ defaultPickupBufferMins: target.value ?? 0 })}
          />
        </Field>
        <Field label="Default pickup time" hint="HH:MM used for trip planning">
          <TextInput
            type="time"
            value={values.defaultPickupTime}
            onChange={({ target }) => change({ defaultPickupTime: target.value || '07:30' })}
          />
        </Field>
      </FormGrid>
      <FormGrid>
        <FieldGroup label="Notifications">
          <Checkbox
            label="Enable transport approach notifications"
            checked={values.notificationsEnabled}
            onChange={(notificationsEnabled) => change({ notificationsEnabled })}
          />
        </FieldGroup>
        <FieldGroup label="Remember device">
          <Checkbox
            label="Allow Transport app to remember signed-in drivers"
            checked={values.rememberEnabled}
            onChange={(rememberEnabled) => change({ rememberEnabled })}
          />
        </FieldGroup>
      </FormGrid>
      <div className="tv-working-days">
        <ChoiceTiles
          label="Working days"
          options={WEEK.map((day) => ({ value: day, label: day }))}
          chosen={values.workingDays}
          // Keep the order of the week, so that ticking and unticking a day is not a change.
          onChange={(days) => change({ workingDays: WEEK.filter((day) => days.includes(day)) })}
        />
      </div>
    </CardForm>
  )
}
