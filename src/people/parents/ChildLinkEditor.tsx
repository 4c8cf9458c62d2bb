/*
 * Lets the user pick students one at a time and shows the picked ones as a removable list. The ids
 * and the current pick belong to the caller's form and come back through onChange; the state kept
 * here merely counts additions.
 */
import { X } from 'lucide-react'
import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { nameWithClass } from '../../data/people/students.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { useLinkableStudents } from '../students/linkableStudents.ts'
import { StudentLinkPicker } from '../students/StudentLinkPicker.tsx'
import type { ParentForm } from './parentForm.ts'

type Children = Pick<ParentForm, 'studentIds' | 'pickedId'>

interface ChildLinkEditorProps {
  instituteId: Uuid
  values: Children
  onChange: (children: Partial<Children>) => void
}

/** Collects the children to link with a new parent. */
export function ChildLinkEditor({ instituteId, values, onChange }: ChildLinkEditorProps) {
  const { studentIds, pickedId } = values
  const { students } = useLinkableStudents(instituteId)
  // Serves as the picker's key. It grows on adding but not on removing, so taking a child off the
  // list leaves a search in progress alone. At 0 the picker does not take the focus, which leaves
  // it to the dialog's name field on opening.
  const [additions, setAdditions] = useState(0)

  // Falls back to the first eight characters of the id while the student is not among the loaded
  // ones: "3f2b8c1d-77aa" shows as "3f2b8c1d…".
  const labelOf = (id: Uuid) => {
    const student = students.find((one) => one.id === id)
    return student ? nameWithClass(student) : `${id.slice(0, 8)}…`
  }

  // Moves the pick into the list with one onChange, so the form never holds the same id in both
  // places: ['a'] with pick 'b' becomes ['a', 'b'] with pick ''. The button is disabled while
  // nothing is picked, which keeps an empty id out of the list.
  function add() {
    onChange({ studentIds: [...studentIds, pickedId], pickedId: '' })
    setAdditions(additions + 1)
  }

  return (
    <div className="tv-child-links">
      <div className="tv-child-links__picker">
        <StudentLinkPicker
          // Remount after each added child, which clears the search and focuses it.
          key={additions}
          takesFocus={additions > 0}
          label="Link child"
          instituteId={instituteId}
          value={pickedId}
          onChange={(id) => onChange({ pickedId: id })}
          excludeIds={studentIds}
        />
        <Button type="button" variant={pickedId ? 'primary' : 'default'} disabled={!pickedId} onClick={add}>
          Add child
        </Button>
      </div>
      {studentIds.length === 0 ? (
        !pickedId && <p className="tv-text-small tv-muted">No children linked yet.</p>
      ) : (
        <ul className="tv-row">
          {studentIds.map((id) => (
            <li key={id} className="tv-child-links__child">
              {labelOf(id)}
              <button
                type="button"
                aria-label="Remove linked student"
                onClick={() => onChange({ studentIds: studentIds.filter((other) => other !== id) })}
              >
                <X aria-hidden="true" />
              </button>
            </li>
          ))}
        </ul>
      )}
    </div>
  )
}
