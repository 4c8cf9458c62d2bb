/*
 * Offers a drop-down for the day status of one teacher, coloured by the tone of the current
 * status. It keeps no state: the value comes from `status`, and a choice is only reported through
 * `onPick`. A null status selects the disabled unmarked option, so a mark can be changed here but
 * not cleared.
 */
import type { StaffDayStatus } from '../../data/attendance/staffAttendance.ts'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { STAFF_STATUSES, UNMARKED_LABEL } from './staffStatus.tsx'

/**
 * Sets the order of the menu. 'late' is absent because it is only displayed, not offered.
 */
const CHOICES = ['present', 'absent', 'half-day', 'leave'] as const

interface StatusPickerProps {
  name: string
  status: StaffDayStatus | null
  onPick: (status: StaffDayStatus) => void
}

export function StatusPicker({ name, status, onPick }: StatusPickerProps) {
  return (
    <Select
      aria-label={`Status of ${name}`}
      className={`tv-w-sm tv-staff-picker--${(status && STAFF_STATUSES[status]?.tone) ?? 'neutral'}`}
      value={status ?? ''}
      onChange={({ target }) => onPick(target.value as StaffDayStatus)}
    >
      <option value="" disabled>
        {UNMARKED_LABEL}
      </option>
      {CHOICES.map((choice) => (
        <option key={choice} value={choice}>
          {STAFF_STATUSES[choice].label}
        </option>
      ))}
      {/* Some old days have the status "late", which can no longer be chosen. */}
      {status === 'late' && (
        <option value="late" disabled>
          {STAFF_STATUSES.late.label}
        </option>
      )}
    </Select>
  )
}
