import type { Uuid } from '../../core/api/wireTypes.ts'
import type { TransportVehicleItem } from '../../data/transport/transportVehicles.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { NumberField } from '../../shell/kit/fields/NumberField.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { useTransportSnapshot } from '../snapshot.ts'
import { createTransportVehicle, updateTransportVehicle } from '../transportWrites.ts'
import { driverOptions } from './vehicleRules.ts'

const BLANK_VEHICLE: Omit<TransportVehicleItem, 'id'> = {
  vehicleNumber: '',
  registrationNumber: '',
  capacity: 40,
  status: 'active',
  assignedDriverId: null,
  notes: '',
}

const STATUS_OPTIONS = [
  { value: 'active', label: 'Active' },
  { value: 'inactive', label: 'Inactive' },
  { value: 'maintenance', label: 'Maintenance' },
]

const REQUIRED = 'Vehicle number and registration are required'

export interface VehicleDialogProps {
  instituteId: Uuid
  /** If missing, a new vehicle is created. */
  vehicle: TransportVehicleItem | undefined
  onClose: () => void
}

export function VehicleDialog({ instituteId, vehicle, onClose }: VehicleDialogProps) {
  const { vehicles, drivers, isWhole } = useTransportSnapshot(instituteId)
  const form = useForm({
    blank: BLANK_VEHICLE,
    record: vehicle,
    rules: ({ vehicleNumber, registrationNumber }) => ({
      vehicleNumber: !vehicleNumber.trim() && REQUIRED,
      registrationNumber: !registrationNumber.trim() && REQUIRED,
    }),
    send: async (changes, values) =>
      vehicle ? updateTransportVehicle(vehicle.id, changes) : createTransportVehicle({ instituteId, ...values }),
    changes: ['transport'],
    done: vehicle ? 'Vehicle updated' : 'Vehicle added',
    failed: 'Failed to save vehicle',
    onClose,
  })
  const { values, change, field, errors } = form

  return (
    <FormDialog form={form} size="md" title={vehicle ? 'Edit vehicle' : 'Add vehicle'}>
      <FormGrid>
        <Field label="Vehicle number" required error={errors.vehicleNumber}>
          <TextInput {...field('vehicleNumber')} ref={takeFocus} maxLength={50} placeholder="BUS-04" />
        </Field>
        <Field label="Registration number" required error={errors.registrationNumber}>
          <TextInput {...field('registrationNumber')} maxLength={50} placeholder="KA-01-TV-0000" />
        </Field>
        <Field label="Capacity" required>
          <NumberField
            min={1}
            max={500}
            value={values.capacity || null}
            onChange={({ target }) => change({ capacity: target.value ?? 0 })}
          />
        </Field>
        <Field label="Status">
          <Select {...field('status')}>{optionsOf(STATUS_OPTIONS)}</Select>
        </Field>
      </FormGrid>
      <Field
        label="Assigned driver"
        required
        hint={
          isWhole && drivers.length === 0
            ? 'No drivers yet · add one under Drivers first'
            : 'Required · selecting a driver on another bus will move them here'
        }
      >
        <Select
          value={values.assignedDriverId ?? ''}
          onChange={({ target }) => change({ assignedDriverId: target.value || null })}
        >
          <option value="">Select a driver</option>
          {optionsOf(driverOptions(drivers, vehicles, vehicle?.id))}
        </Select>
      </Field>
      <Field label="Notes">
        <TextareaInput {...field('notes')} rows={2} maxLength={1000} />
      </Field>
    </FormDialog>
  )
}
