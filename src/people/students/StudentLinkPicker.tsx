import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { Field, type FieldProps } from '../../shell/kit/fields/Field.tsx'
import { SearchSelect } from '../../shell/kit/fields/SearchSelect.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { studentOptions, useLinkableStudents } from './linkableStudents.ts'

interface StudentLinkPickerProps extends Omit<FieldProps, 'label' | 'children'> {
  instituteId: Uuid
  /** The id of the chosen student; "" for none. */
  value: string
  onChange: (studentId: string) => void
  /** Students who may not be chosen. */
  excludeIds?: readonly Uuid[]
  label?: string
  /** Focuses the search field when it appears. */
  takesFocus?: boolean
}

const NOBODY: Uuid[] = []

/** Finds one student of the institute. */
export function StudentLinkPicker({
  instituteId,
  value,
  onChange,
  excludeIds = NOBODY,
  label = 'Student',
  takesFocus = false,
  error,
  ...field
}: StudentLinkPickerProps) {
  const { students, isLoading, isLoadingError } = useLinkableStudents(instituteId)
  const options = useMemo(() => studentOptions(students, excludeIds), [students, excludeIds])
  return (
    <Field label={label} error={error || (isLoadingError && 'Students could not be loaded.')} {...field}>
      <SearchSelect
        ref={takesFocus ? takeFocus : undefined}
        options={options}
        isLoading={isLoading}
        value={value}
        placeholder="Search name, class, admission #…"
        onChange={({ target }) => onChange(target.value)}
      />
    </Field>
  )
}
