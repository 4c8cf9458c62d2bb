import { useMemo } from 'react'
import { type FeeStudentRow, listFeeStudentsInSection, NONE } from '../../data/fees/feeStudents.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { SearchSelect } from '../../shell/kit/fields/SearchSelect.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { studentPlace } from './counterWords.ts'
import type { CounterPlace } from './useCounterPlace.ts'

interface StudentPickerProps {
  students: FeeStudentRow[]
  place: CounterPlace
}

const isHere = ({ classKey, hasLeft }: FeeStudentRow) => classKey !== NONE && !hasLeft
const plain = (values: string[]) => optionsOf(values.map((value) => ({ value, label: value })))

/** Selects a student by name, or through class and section. */
export function StudentPicker({ students, place }: StudentPickerProps) {
  const { student, classKeys, classKey, sections, section, goTo } = place
  const everybody = useMemo(() => {
    // Students of the selected section come first, since roll numbers repeat in every section. Former students come
    // last, as a current one may have the same name.
    const rankOf = (row: FeeStudentRow) =>
      !isHere(row) ? 2 : row.classKey === classKey && row.section === section ? 0 : 1
    return students
      .toSorted((a, b) => rankOf(a) - rankOf(b))
      .map((row) => {
        const label = `${row.name} · ${studentPlace(row)}`
        return { value: row.id, label, text: `${label} ${row.admissionNumber ?? ''}` }
      })
  }, [students, classKey, section])

  return (
    <Card>
      <CardBody className="tv-counter-picker">
        <Field label="Search by name or roll no" className="tv-counter-picker__search">
          <SearchSelect
            options={everybody}
            value=""
            placeholder="Name or roll…"
            onChange={({ target }) => goTo({ student: target.value })}
          />
        </Field>
        <Field label="Class">
          <Select value={classKey} onChange={({ target }) => goTo({ class: target.value })}>
            {plain(classKeys)}
          </Select>
        </Field>
        <Field label="Section">
          <Select value={section} onChange={({ target }) => goTo({ class: classKey, section: target.value })}>
            {plain(sections)}
          </Select>
        </Field>
        <Field label="Student">
          <Select
            value={student?.id ?? ''}
            onChange={({ target }) => goTo(target.value ? { student: target.value } : { class: classKey, section })}
          >
            <option value="">Select student…</option>
            {listFeeStudentsInSection(students, classKey, section).map(({ id, name, rollNo }) => (
              <option key={id} value={id}>
                {name} · Roll {rollNo}
              </option>
            ))}
          </Select>
        </Field>
      </CardBody>
    </Card>
  )
}
