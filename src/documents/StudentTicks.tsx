/*
 * Lets the user tick students in a virtualized list. The parent owns the set of selected ids. The
 * rows get at it through the `ListTicks` context instead of props, so the row renderer can stay a
 * constant function while the selection changes.
 */
import { use, useMemo } from 'react'
import type { Uuid } from '../core/api/wireTypes.ts'
import type { StudentListItem } from '../data/people/students.ts'
import { VirtualizedDirectoryList } from '../shell/directory/VirtualizedDirectoryList.tsx'
import { Checkbox } from '../shell/kit/fields/Checkbox.tsx'
import { ListTicks } from '../shell/kit/lists/TickedName.tsx'
import './student-ticks.css'

type TickedStudent = Pick<StudentListItem, 'id' | 'name' | 'grade'> & { admissionNumber?: string | null }

interface StudentTicksProps {
  students: readonly TickedStudent[]
  selectedIds: ReadonlySet<Uuid>
  onChange: (selectedIds: ReadonlySet<Uuid>) => void
  disabled?: boolean
}

/** Multiple choice of students. Only visible rows are rendered, because the list can be long. */
export function StudentTicks({ students, selectedIds, onChange, disabled }: StudentTicksProps) {
  // Memoized, because a new context value makes the rows that read it render again.
  const ticks = useMemo(
    () => ({
      has: (id: Uuid) => selectedIds.has(id),
      // Builds a new set and leaves the given one alone. The id is removed first and then added if
      // ticked, so ticking a in {a, b} gives {b, a}.
      tick: (id: Uuid, isTicked: boolean) =>
        onChange(new Set([...selectedIds].filter((other) => other !== id).concat(isTicked ? id : []))),
    }),
    [selectedIds, onChange],
  )
  return (
    <fieldset disabled={disabled} className="tv-student-ticks">
      <ListTicks value={ticks}>
        <VirtualizedDirectoryList
          label="Students"
          items={students}
          getKey={idOf}
          renderRow={tickOf}
          estimateRowHeight={48}
        />
      </ListTicks>
    </fieldset>
  )
}

/**
 * Kept outside the component so that the list receives the same functions on each render.
 */
const idOf = ({ id }: TickedStudent) => id
const tickOf = (student: TickedStudent) => <StudentTick student={student} />

function StudentTick({ student: { id, name, grade, admissionNumber } }: { student: TickedStudent }) {
  // The `!` holds because these rows are rendered inside the `ListTicks` provider above.
  const ticks = use(ListTicks)!
  return (
    <Checkbox
      className="tv-student-tick"
      label={
        <span className="tv-truncate tv-student-tick__name" title={name}>
          {name}
        </span>
      }
      hint={[grade, admissionNumber].filter(Boolean).join(' · ')}
      checked={ticks.has(id)}
      onChange={(isTicked) => ticks.tick(id, isTicked)}
    />
  )
}
