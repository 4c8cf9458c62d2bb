import { useDeferredValue, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { Field, type FieldProps } from '../../shell/kit/Field.tsx'
import { SearchInput } from '../../shell/kit/SearchInput.tsx'
import { Select } from '../../shell/kit/Select.tsx'
import { takeFocus } from '../../shell/kit/takeFocus.ts'
import { studentCandidates, useLinkableStudents } from './linkableStudents.ts'

interface StudentLinkPickerProps {
  instituteId: Uuid
  /** "" for none. */
  value: string
  onChange: (studentId: string) => void
  /** Students who may not be chosen. */
  excludeIds?: readonly Uuid[]
  label?: string
  /** Whoever sees it can type at once. */
  takesFocus?: boolean
  error?: FieldProps['error']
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
}: StudentLinkPickerProps) {
  const { students, isLoading } = useLinkableStudents(instituteId)
  const [search, setSearch] = useState('')
  const candidates = studentCandidates(students, useDeferredValue(search), excludeIds)
  const invitation = candidates.length > 0 ? 'Select student…' : 'No students found'

  return (
    <div className="tv-stack tv-stack--tight">
      <Field label={label} error={error}>
        <SearchInput
          ref={takesFocus ? takeFocus : undefined}
          value={search}
          disabled={isLoading}
          placeholder={isLoading ? 'Loading students…' : 'Search name, class, admission #…'}
          autoComplete="off"
          onChange={({ target }) => setSearch(target.value)}
          onKeyDown={(event) => {
            if (event.key !== 'Enter') return
            // It would send the form around the picker.
            event.preventDefault()
            const [match, ...others] = studentCandidates(students, search, excludeIds)
            if (match && others.length === 0) onChange(match.id)
          }}
        />
      </Field>
      <Select
        aria-label={`${label}, matches`}
        fieldSize="md"
        value={value}
        disabled={isLoading || candidates.length === 0}
        onChange={({ target }) => onChange(target.value)}
      >
        <option value="">{isLoading ? 'Loading students…' : invitation}</option>
        {candidates.map(({ id, name, grade, admissionNumber }) => (
          <option key={id} value={id}>
            {[name, grade, admissionNumber].filter(Boolean).join(' · ')}
          </option>
        ))}
      </Select>
    </div>
  )
}
