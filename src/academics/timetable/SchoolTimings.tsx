import { useId } from 'react'
import { Checkbox } from '../../shell/kit/fields/Checkbox.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FieldHead } from '../../shell/kit/fields/FieldHead.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import type { ScheduleFieldProps } from './BellScheduleEditor.tsx'
import type { BellTimings } from './bellSchedule.ts'
import { numbersUpTo } from './numbersUpTo.ts'
import { withTimings } from './scheduleEdits.ts'

/** The fields for the timings of the school day. Changing one regenerates the periods and breaks of the day. */
export function SchoolTimings({ value, onChange }: ScheduleFieldProps) {
  const set = (timings: Partial<BellTimings>) => onChange(withTimings(value, timings))
  const { defaultPeriodsPerDay } = value
  const lunchId = useId()
  return (
    <div className="tv-schedule-timings">
      <Field label="School start" required>
        <TextInput
          type="time"
          value={value.startTime}
          onChange={({ target }) => set({ startTime: target.value || '08:00' })}
        />
      </Field>
      <Field label="Default period length">
        <MinutesSelect
          value={value.periodDurationMins}
          choices={[40, 45, 50, 60, 90]}
          onChange={(periodDurationMins) => set({ periodDurationMins })}
        />
      </Field>
      <Field label="Periods per day">
        <Select
          value={defaultPeriodsPerDay}
          onChange={({ target }) => set({ defaultPeriodsPerDay: Number(target.value) })}
        >
          {/* Includes the current number: manual edits can lead to fewer than 4 or more than 10 periods. */}
          {numbersUpTo(Math.max(10, defaultPeriodsPerDay))
            .filter((periods) => periods >= Math.min(4, defaultPeriodsPerDay))
            .map((periods) => (
              <option key={periods} value={periods}>
                {periods} periods
              </option>
            ))}
        </Select>
      </Field>
      <div role="group" aria-labelledby={lunchId} className="tv-field">
        <FieldHead id={lunchId} label="Quick lunch" />
        <Checkbox
          label="Include lunch"
          checked={value.lunchEnabled}
          onChange={(lunchEnabled) => set({ lunchEnabled })}
        />
      </div>
      {value.lunchEnabled && (
        <>
          <Field label="Lunch after">
            <Select
              value={value.lunchAfterPeriod}
              onChange={({ target }) => set({ lunchAfterPeriod: Number(target.value) })}
            >
              {numbersUpTo(defaultPeriodsPerDay).map((period) => (
                <option key={period} value={period}>
                  After P{period}
                </option>
              ))}
            </Select>
          </Field>
          <Field label="Lunch duration">
            <MinutesSelect
              value={value.lunchDurationMins}
              choices={[30, 45, 60]}
              onChange={(lunchDurationMins) => set({ lunchDurationMins })}
            />
          </Field>
        </>
      )}
    </div>
  )
}

interface MinutesSelectProps {
  value: number
  choices: readonly number[]
  onChange: (minutes: number) => void
}

const MinutesSelect = ({ value, choices, onChange }: MinutesSelectProps) => (
  <Select value={value} onChange={({ target }) => onChange(Number(target.value))}>
    {choices.map((minutes) => (
      <option key={minutes} value={minutes}>
        {minutes} min
      </option>
    ))}
  </Select>
)
