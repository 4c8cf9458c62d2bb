import { useState } from 'react'
import { sendEach } from '../../core/api/sendEach.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { inNumericOrder } from '../../core/format/inNumericOrder.ts'
import { searchFor } from '../../core/format/searchText.ts'
import { classFilterChoices, sectionFilterChoices } from '../../data/classFilters.ts'
import type { ClassOption } from '../../data/classOptions.ts'
import { hasLeft, useStudentsListQuery } from '../../data/students.ts'
import type { TransportEnrollmentItem } from '../../data/transport/transportEnrollments.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { ChoiceTiles } from '../../shell/kit/fields/ChoiceTiles.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { SearchInput } from '../../shell/kit/fields/SearchInput.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { unlessAll } from '../../shell/useAddressFilters.ts'
import { useTransportSnapshot } from '../snapshot.ts'
import { createTransportEnrollment } from '../transportWrites.ts'
import { type RiderFilters, routeChoices } from './riderRows.ts'
import './riders.css'

/** Whoever looks for one among more types the name. */
const SHOWN_AT_ONCE = 100

interface AssignRidersDialogProps {
  instituteId: Uuid
  /** Of the list: who looks at a class or route goes on with it. */
  filters: RiderFilters
  classOptions: readonly ClassOption[]
  riders: readonly TransportEnrollmentItem[]
  onClose: () => void
}

/** Gives students of one class seats on a route. Their stops are chosen in the driver app. */
export function AssignRidersDialog({ instituteId, filters, classOptions, riders, onClose }: AssignRidersDialogProps) {
  const routes = routeChoices(useTransportSnapshot(instituteId))
  const classes = classFilterChoices(classOptions)
  const firstSection = (ofLevel: string) =>
    (ofLevel !== 'all' && sectionFilterChoices(classOptions, ofLevel)[0]?.value) || 'all'
  const [level, setLevel] = useState(unlessAll(filters.class) ?? classes[0]?.value ?? 'all')
  const [section, setSection] = useState(unlessAll(filters.section) ?? firstSection(level))
  const [route, setRoute] = useState(unlessAll(filters.route))
  const [typed, setTyped] = useState('')
  const students = useStudentsListQuery(instituteId, { classLabel: unlessAll(level), sectionLabel: unlessAll(section) })

  const riding = new Set(riders.filter(({ status }) => status === 'active').map(({ studentId }) => studentId))
  const present = students.data?.items.filter((student) => !hasLeft(student)) ?? []
  const free = present.filter(({ id }) => !riding.has(id)).sort((a, b) => inNumericOrder(a.name, b.name))

  const form = useForm({
    blank: { studentIds: [] as Uuid[], routeId: route ?? routes[0]?.value ?? '' },
    rules: ({ studentIds, routeId }) => ({
      studentIds: studentIds.length === 0 && 'Select a student',
      routeId: !routeId && 'Select a route / bus',
    }),
    async send({ studentIds, routeId }) {
      await sendEach('students', studentIds, (studentId) =>
        createTransportEnrollment({ instituteId, studentId, routeId }),
      )
      return studentIds.length
    },
    changes: ['transport'],
    done: (count) => `${count === 1 ? 'Student' : `${count} students`} assigned to transport`,
    failed: 'Failed to assign student',
    refreshAfterFailure: true,
    onClose,
  })
  const { values, change, errors } = form

  const isFound = searchFor(typed)
  const shown = free
    .filter(({ id, name, admissionNumber }) => values.studentIds.includes(id) || isFound([name, admissionNumber]))
    .slice(0, SHOWN_AT_ONCE)
  const taken = present.length - free.length

  function show(nextLevel: string, nextSection: string) {
    setLevel(nextLevel)
    setSection(nextSection)
    setTyped('')
    change({ studentIds: [] })
  }

  return (
    <FormDialog
      form={form}
      size="lg"
      title="Assign student to transport"
      subtitle="Pick class/section, then assign the student to a route or bus (stops optional)"
      submitLabel={values.studentIds.length > 1 ? `Assign ${values.studentIds.length}` : 'Assign'}
      extraAction={
        <Button type="button" disabled={form.busy} onClick={() => form.save(() => setTyped(''))}>
          Assign & go on
        </Button>
      }
    >
      <Field label="Route / bus" required error={errors.routeId}>
        <Select value={values.routeId} onChange={({ target }) => setRoute(target.value)}>
          <option value="">Select route</option>
          {optionsOf(routes)}
        </Select>
      </Field>
      <div className="tv-rider-search">
        <Field label="Class">
          <Select value={level} onChange={({ target }) => show(target.value, firstSection(target.value))}>
            <option value="all">All classes</option>
            {optionsOf(classes)}
          </Select>
        </Field>
        <Field label="Section">
          <Select value={section} onChange={({ target }) => show(level, target.value)}>
            <option value="all">All sections</option>
            {optionsOf(sectionFilterChoices(classOptions, level))}
          </Select>
        </Field>
        <Field label="Find">
          <SearchInput
            placeholder="Name or admission #…"
            value={typed}
            onChange={({ target }) => setTyped(target.value)}
          />
        </Field>
      </div>
      <ChoiceTiles
        label="Student"
        required
        hint={taken > 0 && `${counted(taken, 'student rides', 'students ride')} already`}
        error={errors.studentIds}
        options={shown.map(({ id, name, grade, rollNo }) => ({
          value: id,
          label: name,
          hint: [level, section].includes('all') ? grade : (rollNo ?? undefined),
        }))}
        chosen={values.studentIds}
        onChange={(studentIds) => change({ studentIds })}
        empty={students.isLoading ? 'Loading students…' : 'Nobody here is without a bus.'}
      />
    </FormDialog>
  )
}
