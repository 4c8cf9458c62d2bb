import { validateNotificationRadius } from '../../data/transport/transportSettings.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FieldGroup } from '../../shell/kit/fields/FieldGroup.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { NumberField } from '../../shell/kit/fields/NumberField.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { updateTransportStop } from '../transportWrites.ts'
import { LocationPicker } from './LocationPicker.tsx'
import type { StopRow } from './stopRows.ts'

export interface StopDialogProps {
  stop: StopRow
  onClose: () => void
}

interface StopForm {
  name: string
  /** Latitude and longitude are one value, because they always change together. */
  place: { lat: number; lng: number } | null
  locationLabel: string
  notificationRadiusM: number | null
}

export function StopDialog({ stop, onClose }: StopDialogProps) {
  const { latitude: lat, longitude: lng } = stop
  const record: StopForm = {
    name: stop.name,
    place: lat === null || lng === null ? null : { lat, lng },
    locationLabel: stop.locationLabel,
    notificationRadiusM: stop.radius,
  }
  const form = useForm({
    record,
    rules: ({ name, place, notificationRadiusM }) => {
      const radius = validateNotificationRadius(notificationRadiusM)
      return {
        name: !name.trim() && 'Stop name is required',
        place: !place && 'Paste a location from Google Maps or OpenStreetMap',
        notificationRadiusM: !radius.ok && radius.error,
      }
    },
    send: ({ place, notificationRadiusM, ...texts }) =>
      updateTransportStop(stop.id, {
        ...texts,
        latitude: place?.lat,
        longitude: place?.lng,
        notificationRadiusM: notificationRadiusM ?? undefined,
      }),
    changes: ['transport'],
    done: 'Stop updated',
    failed: 'Failed to save stop',
    onClose,
  })
  const { values, change, field, errors } = form
  const { place, locationLabel } = values

  return (
    <FormDialog
      form={form}
      size="lg"
      title="Edit stop"
      subtitle="Pick the place in Google Maps or OSM, then paste the link here"
      submitLabel="Save stop"
    >
      <Field label="Stop name" required error={errors.name}>
        <TextInput {...field('name')} maxLength={100} placeholder="e.g. Green Park Gate" />
      </Field>
      <FieldGroup label="Location" required hint="Open map → copy link or coordinates → paste">
        <LocationPicker
          value={place && { ...place, locationLabel }}
          onChange={(found) =>
            change({ place: found && { lat: found.lat, lng: found.lng }, locationLabel: found?.locationLabel ?? '' })
          }
          searchHint={values.name}
          error={errors.place}
        />
      </FieldGroup>
      <FormGrid>
        <Field label="Notification radius (m)" hint="Stored value · 20–5000 m" error={errors.notificationRadiusM}>
          <NumberField {...field('notificationRadiusM')} />
        </Field>
      </FormGrid>
    </FormDialog>
  )
}
