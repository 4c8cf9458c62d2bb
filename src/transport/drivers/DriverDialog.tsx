import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { pinDigits } from '../../core/auth/rules.ts'
import { syncDriverAppAccount, useDriverAccounts } from '../../data/device/driverAccounts.ts'
import type { TransportDriverItem } from '../../data/transport/transportDrivers.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useCreateMemory } from '../../shell/form/useCreateMemory.ts'
import { useForm } from '../../shell/form/useForm.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { DateField } from '../../shell/kit/dates/DateField.tsx'
import { Checkbox } from '../../shell/kit/fields/Checkbox.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import { routeForVehicle, useTransportSnapshot, vehicleLabel } from '../snapshot.ts'
import { createTransportDriver, type DriverFields, updateTransportDriver } from '../transportWrites.ts'
import { AppAccount } from './AppAccount.tsx'
import { driverErrors } from './driverRules.ts'

type DriverForm = Omit<DriverFields, 'licenseExpiry' | 'notes' | 'appAccountPin'> &
  Record<'licenseExpiry' | 'notes' | 'appAccountPin', string>

const BLANK_DRIVER: DriverForm = {
  displayName: '',
  phone: '',
  licenseNumber: '',
  licenseExpiry: '',
  assignedVehicleId: null,
  status: 'active',
  notes: '',
  appAccountPin: '',
}

const STATUS_OPTIONS = [
  { value: 'active', label: 'Active' },
  { value: 'inactive', label: 'Inactive' },
  { value: 'maintenance', label: 'On leave' },
]

export interface DriverDialogProps {
  instituteId: Uuid
  /** If missing, a new driver is created. */
  driver: TransportDriverItem | undefined
  onClose: () => void
}

export function DriverDialog({ instituteId, driver, onClose }: DriverDialogProps) {
  const toast = useToast()
  const snapshot = useTransportSnapshot(instituteId)
  const { vehicles } = snapshot
  const account = useDriverAccounts().find(({ adminDriverId }) => adminDriverId === driver?.id)
  const [getsAccount, setGetsAccount] = useState(true)

  function makeAccount(id: Uuid, { displayName, phone, licenseNumber, status, assignedVehicleId }: DriverForm) {
    const vehicle = vehicles.find((each) => each.id === assignedVehicleId)
    const route = vehicle && routeForVehicle(snapshot, vehicle.id)
    syncDriverAppAccount({ driver: { id, name: displayName, phone, licenseNumber, status }, vehicle, route })
  }

  const keptAs = driver ? undefined : `driver ${instituteId}`
  const memory = useCreateMemory(keptAs)
  const form = useForm({
    keptAs,
    memory,
    blank: BLANK_DRIVER,
    // The service never returns the PIN, so its field starts empty.
    record: driver && { ...driver, displayName: driver.name, appAccountPin: '' },
    rules: (values) => driverErrors(values, !driver),
    async send(changes, typed) {
      if (driver) return updateTransportDriver(driver.id, changes)
      const added = await createTransportDriver({ instituteId, ...typed }, { memory })
      if (getsAccount) makeAccount(added.id, typed)
      return added
    },
    changes: ['transport'],
    done: driver ? 'Driver updated' : 'Driver added to the institute',
    failed: 'Failed to save driver',
    onClose,
  })
  const { values, change, field, errors } = form

  return (
    <FormDialog form={form} size="md" title={driver ? 'Edit driver' : 'Add driver'}>
      <FormGrid>
        <Field label="Name" required error={errors.displayName}>
          <TextInput {...field('displayName')} ref={takeFocus} maxLength={200} autoComplete="off" />
        </Field>
        <Field label="Phone" required hint="Used for Transport app login" error={errors.phone}>
          <TextInput {...field('phone')} type="tel" maxLength={30} autoComplete="off" placeholder="+91 98765 43210" />
        </Field>
        <Field label="License number" required error={errors.licenseNumber}>
          <TextInput {...field('licenseNumber')} maxLength={50} autoComplete="off" />
        </Field>
        <Field label="License expiry">
          <DateField {...field('licenseExpiry')} />
        </Field>
        <Field label="Assigned vehicle">
          <Select
            value={values.assignedVehicleId ?? ''}
            onChange={({ target }) => change({ assignedVehicleId: target.value || null })}
          >
            <option value="">Unassigned</option>
            {optionsOf(vehicles.map((vehicle) => ({ value: vehicle.id, label: vehicleLabel(vehicle) })))}
          </Select>
        </Field>
        <Field label="App account PIN" required={!driver} hint={pinHint(driver)} error={errors.appAccountPin}>
          <TextInput
            type="password"
            inputMode="numeric"
            autoComplete="new-password"
            placeholder={driver?.hasAppPin ? '••••' : '4–8 digits'}
            value={values.appAccountPin}
            onChange={({ target }) => change({ appAccountPin: pinDigits(target.value) })}
          />
        </Field>
        <Field label="Status">
          <Select {...field('status')}>{optionsOf(STATUS_OPTIONS)}</Select>
        </Field>
      </FormGrid>
      <Field label="Notes">
        <TextareaInput {...field('notes')} rows={2} maxLength={1000} />
      </Field>
      <AppAccount account={account}>
        {driver ? (
          <div className="tv-row">
            No Transport app account yet.
            <Button
              type="button"
              size="sm"
              onClick={() => {
                makeAccount(driver.id, values)
                toast('Transport app account created', 'success')
              }}
            >
              Create Transport account
            </Button>
          </div>
        ) : (
          <Checkbox
            label="Create Transport app account for this driver (mobile login)"
            checked={getsAccount}
            onChange={setGetsAccount}
          />
        )}
      </AppAccount>
    </FormDialog>
  )
}

function pinHint(driver: TransportDriverItem | undefined) {
  if (!driver) return 'Required · 4–8 digits (never shown again)'
  return driver.hasAppPin ? 'PIN is set · enter a new 4–8 digit PIN to replace' : 'Optional · 4–8 digits to set a PIN'
}
