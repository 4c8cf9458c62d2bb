import type { Uuid } from '../../core/api/wireTypes.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import type { TeacherSectionOption } from './teacherSections.ts'

interface HomeroomFieldProps {
  hint: string
  sections: readonly TeacherSectionOption[]
  /** The id of the chosen section; "" for none. */
  value: Uuid
  onChange: (sectionId: Uuid) => void
  /** Shown next to sections that have another class teacher. */
  takenNote: string
  /** The edited teacher, whose own section gets no note. */
  teacherId?: Uuid
}

export function HomeroomField({ hint, sections, value, onChange, takenNote, teacherId }: HomeroomFieldProps) {
  return (
    <Field label="Class teacher (homeroom)" hint={hint}>
      {sections.length === 0 ? (
        <p className="tv-text-small tv-muted">Create classes and sections first.</p>
      ) : (
        <Select value={value} onChange={({ target }) => onChange(target.value)}>
          <option value="">— Not assigned —</option>
          {sections.map(({ sectionId, label, classTeacherId }) => (
            <option key={sectionId} value={sectionId}>
              {classTeacherId && classTeacherId !== teacherId ? `${label} (${takenNote})` : label}
            </option>
          ))}
        </Select>
      )}
    </Field>
  )
}
