import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { studentOptions, useLinkableStudents } from '../../people/students/linkableStudents.ts'
import { Field } from '../../shell/kit/Field.tsx'
import { SearchSelect } from '../../shell/kit/SearchSelect.tsx'
import { takeFocus } from '../../shell/kit/takeFocus.ts'

const HAVE_LEFT = new Set(['inactive', 'graduated'])

interface AlertedStudentPickerProps {
  instituteId: Uuid
  /** "" for none. */
  value: string
  error: string | false | null | undefined
  onChange: (studentId: string) => void
}

/** Finds one of those who are at school now. */
export function AlertedStudentPicker({ instituteId, value, error, onChange }: AlertedStudentPickerProps) {
  const { students, isLoading } = useLinkableStudents(instituteId)
  const options = useMemo(
    () =>
      studentOptions(
        students.filter(({ status }) => !HAVE_LEFT.has(status)),
        [],
      ),
    [students],
  )
  return (
    <Field label="Student" required error={error}>
      <SearchSelect
        ref={takeFocus}
        options={options}
        isLoading={isLoading}
        value={value}
        placeholder="Search name, class, admission #…"
        onChange={({ target }) => onChange(target.value)}
      />
    </Field>
  )
}
