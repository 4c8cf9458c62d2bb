import { X } from 'lucide-react'
import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { useLinkableStudents } from '../students/linkableStudents.ts'
import { StudentLinkPicker } from '../students/StudentLinkPicker.tsx'

interface ChildLinkEditorProps {
  instituteId: Uuid
  /** In the order in which they were added. */
  values: readonly Uuid[]
  onChange: (studentIds: Uuid[]) => void
}

/** Gathers the children of a parent who is still to be created. */
export function ChildLinkEditor({ instituteId, values, onChange }: ChildLinkEditorProps) {
  const { students } = useLinkableStudents(instituteId)
  const [picked, setPicked] = useState('')
  const [additions, setAdditions] = useState(0)

  const labelOf = (id: Uuid) => {
    const student = students.find((one) => one.id === id)
    return student ? `${student.name} (${student.grade})` : `${id.slice(0, 8)}…`
  }

  function add() {
    if (picked && !values.includes(picked)) onChange([...values, picked])
    setPicked('')
    setAdditions(additions + 1)
  }

  return (
    <div className="tv-child-links">
      <div className="tv-child-links__picker">
        <StudentLinkPicker
          // The next child is searched for anew, and at once.
          key={additions}
          takesFocus={additions > 0}
          label="Link child"
          instituteId={instituteId}
          value={picked}
          onChange={setPicked}
          excludeIds={values}
        />
        <Button type="button" variant={picked ? 'primary' : 'default'} disabled={!picked} onClick={add}>
          Add child
        </Button>
      </div>
      {values.length === 0 ? (
        <p className="tv-text-small tv-muted">No children linked yet.</p>
      ) : (
        <ul className="tv-row">
          {values.map((id) => (
            <li key={id} className="tv-child-links__child">
              {labelOf(id)}
              <button
                type="button"
                aria-label="Remove linked student"
                onClick={() => onChange(values.filter((value) => value !== id))}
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
