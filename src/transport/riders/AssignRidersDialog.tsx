import { useState } from 'react'
import { sendEach } from '../../core/api/sendEach.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { searchFor } from '../../core/format/searchText.ts'
import { classFilterChoices, sectionFilterChoices } from '../../data/classes/classFilters.ts'
import type { ClassOption } from '../../data/classes/classOptions.ts'
import type { StudentListItem } from '../../data/people/students.ts'
import type { TransportEnrollmentItem } from '../../data/transport/transportEnrollments.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { ChoiceTiles } from '../../shell/kit/fields/ChoiceTiles.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { SearchInput } from '../../shell/kit/fields/SearchInput.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { SearchResult } from '../../shell/search/SearchResult.tsx'
import { unlessAll } from '../../shell/search/useAddressFilters.ts'
import { useTransportSnapshot } from '../snapshot.ts'
import { createTransportEnrollment } from '../transportWrites.ts'
import { type RiderFilters, routeChoices } from './riderRows.ts'
import { useFreeStudents } from './useFreeStudents.ts'
import './riders.css'

/** How many students are listed at once. The search finds the others. */
const SHOWN_AT_ONCE = 100

interface AssignRidersDialogProps {
  instituteId: Uuid
  /** The filters of the list, used as the initial selection. */
  filters: RiderFilters
  classOptions: readonly ClassOption[]
  riders: readonly TransportEnrollmentItem[]
  onClose: () => void
}

/** Assigns students of one class to a route. Their stops are chosen in the driver app. */
export function AssignRidersDialog({ instituteId, filters, classOptions, riders, onClose }: AssignRidersDialogProps) {
  const fleet = useTransportSnapshot(instituteId)
  const routes = routeChoices(fleet)
  const classes = classFilterChoices(classOptions)
  const [chosen, setChosen] = useState<Pick<RiderFilters, 'class' | 'section'> | null>(null)
  /** Selects the first section of a class, unless one is given. */
  const placeIn = (level: string, section?: string) => ({
    class: level,
    section: section ?? ((level !== 'all' && sectionFilterChoices(classOptions, level)[0]?.value) || 'all'),
  })
  const place = chosen ?? placeIn(unlessAll(filters.class) ?? classes[0]?.value ?? 'all', unlessAll(filters.section))
  const [route, setRoute] = useState(unlessAll(filters.route))
  const [typed, setTyped] = useState('')
  const { free, taken, emptyText } = useFreeStudents(instituteId, place, riders)
  /** Skips students who have got a seat in the meantime, from a colleague or an earlier attempt. */
  const withoutSeat = (studentIds: readonly Uuid[]) => studentIds.filter((id) => free.some((each) => each.id === id))

  const form = useForm({
    blank: { studentIds: [] as Uuid[], routeId: route ?? routes[0]?.value ?? '' },
    rules: ({ studentIds, routeId }) => ({
      studentIds: withoutSeat(studentIds).length === 0 && 'Select a student',
      routeId: !routeId && 'Select a route / bus',
    }),
    async send({ studentIds, routeId }) {
      const waiting = withoutSeat(studentIds)
      await sendEach('students', waiting, (studentId) => createTransportEnrollment({ instituteId, studentId, routeId }))
      return waiting.length
    },
    changes: ['transport'],
    done: (sent) => `${sent === 1 ? 'Student' : `${sent} students`} assigned to transport`,
    failed: 'Failed to assign student',
    refreshAfterFailure: true,
    onClose,
  })
  const { values, change, errors } = form
  const count = withoutSeat(values.studentIds).length

  const isFound = searchFor(typed)
  const isTicked = ({ id }: StudentListItem) => values.studentIds.includes(id)
  const found = free.filter((student) => isTicked(student) || isFound([student.name, student.admissionNumber]))
  const shown = found.filter((student, index) => index < SHOWN_AT_ONCE || isTicked(student))

  function choosePlace(next: Pick<RiderFilters, 'class' | 'section'>, name = '') {
    setChosen(next)
    setTyped(name)
    change({ studentIds: [] })
  }

  return (
    <FormDialog
      form={form}
      size="lg"
      title="Assign student to transport"
      subtitle="Pick class/section, then assign the student to a route or bus (stops optional)"
      submitLabel={count > 1 ? `Assign ${count}` : 'Assign'}
      extraAction={
        <Button type="button" disabled={form.busy} onClick={() => form.save(() => setTyped(''))}>
          Assign & add another
        </Button>
      }
    >
      <div className="tv-rider-search">
        <Field label="Class">
          <Select value={place.class} onChange={({ target }) => choosePlace(placeIn(target.value))}>
            <option value="all">All classes</option>
            {optionsOf(classes)}
          </Select>
        </Field>
        <Field label="Section">
          <Select value={place.section} onChange={({ target }) => choosePlace({ ...place, section: target.value })}>
            <option value="all">All sections</option>
            {optionsOf(sectionFilterChoices(classOptions, place.class))}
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
      <SearchResult text={typed} items={found} />
      <ChoiceTiles
        label="Student"
        required
        hint={taken > 0 && `${counted(taken, 'student')} already assigned`}
        error={errors.studentIds}
        options={shown.map(({ id, name, grade, rollNo }) => ({
          value: id,
          label: name,
          hint: Object.values(place).includes('all') ? grade : (rollNo ?? undefined),
        }))}
        chosen={values.studentIds}
        onChange={(studentIds) => change({ studentIds })}
        empty={
          free.length === 0 ? (
            emptyText
          ) : (
            <>
              No student without a bus matches “{typed.trim()}”.{' '}
              {Object.values(place).some((each) => each !== 'all') && (
                <Button type="button" size="sm" onClick={() => choosePlace({ class: 'all', section: 'all' }, typed)}>
                  Search all classes
                </Button>
              )}
            </>
          )
        }
      />
      {found.length > shown.length && (
        <p className="tv-text-small tv-muted">{found.length - shown.length} more. Type a name to narrow the list.</p>
      )}
      <Field
        label="Route / bus"
        required
        hint={fleet.isWhole && routes.length === 0 && 'Drivers set up their routes in the Transport app.'}
        error={errors.routeId}
      >
        <Select value={values.routeId} onChange={({ target }) => setRoute(target.value)}>
          <option value="">Select route</option>
          {optionsOf(routes)}
        </Select>
      </Field>
    </FormDialog>
  )
}
