import { Select } from '../shell/kit/fields/Select.tsx'
import type { useFeeYear } from './useFeeYear.ts'

const PLACEHOLDERS: Record<string, string> = {
  loading: 'Loading academic years…',
  empty: 'No academic years — create one first',
}

export function YearChoice({ years, year, openYear }: ReturnType<typeof useFeeYear>) {
  return (
    <Select
      aria-label="Select academic year"
      required
      className="tv-w-md"
      disabled={years.status === 'loading'}
      value={year?.id ?? ''}
      onChange={({ target }) => openYear(target.value)}
    >
      {!year && <option value="">{PLACEHOLDERS[years.status] ?? 'Select academic year…'}</option>}
      {years.items.map(({ id, label, status }) => (
        <option key={id} value={id}>
          {label} ({status})
        </option>
      ))}
    </Select>
  )
}
