/*
 * Holds the draft of one student link for an existing parent and sends it with createParentLink.
 * Unlike the dialog for a new guardian, it saves one link per submit, and the next one can be
 * entered in the same form. The picker leaves out students who are already linked, judged by the
 * links in the parent prop.
 */
import { type FormEvent, useState } from 'react'
import type { LabelledParent } from '../../data/people/parents.ts'
import type { GuardianRelationship } from '../../data/people/students.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Checkbox } from '../../shell/kit/fields/Checkbox.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { createParentLink } from '../parentWrites.ts'
import { StudentLinkPicker } from '../students/StudentLinkPicker.tsx'
import { relationshipOptions } from './parentWording.ts'

/** Links one more student. The relationship stays selected for the next one, as it is the same for siblings. */
export function NewParentLink({ parent }: { parent: LabelledParent }) {
  // An empty string means that no student is picked, which disables the submit button. The value
  // is held here and not in the picker, so the picker can be remounted without losing it.
  const [studentId, setStudentId] = useState('')
  const [relationship, setRelationship] = useState<GuardianRelationship>('guardian')
  const [isPrimary, setIsPrimary] = useState(false)
  const [isEmergencyContact, setIsEmergencyContact] = useState(false)
  // busy drives the button's loading state and its "Linking…" label during the write.
  const { busy, write } = useWrite('parents')

  // A new link starts out active; it can be deactivated later in the controls of its row. The "as
  // const" keeps the literal type, where a plain string would widen.
  const link = { studentId, relationship, isPrimary, isEmergencyContact, status: 'active' as const }

  // preventDefault stops the browser from submitting the form itself, which would reload the page
  // and drop the draft.
  function submit(event: FormEvent) {
    event.preventDefault()
    void write(() => createParentLink(parent.id, link), {
      done: 'Student link created',
      failed: 'Failed to create link',
      // Clearing the student disables the button again, so the same link is not sent twice. The
      // two flags go back to false because they describe one particular child, unlike the
      // relationship.
      close() {
        setStudentId('')
        setIsPrimary(false)
        setIsEmergencyContact(false)
      },
    })
  }

  return (
    <form aria-label="New student link" className="tv-new-parent-link" onSubmit={submit}>
      <StudentLinkPicker
        // Remount after each added link, which clears the search.
        key={parent.links.length}
        instituteId={parent.instituteId}
        value={studentId}
        onChange={setStudentId}
        excludeIds={parent.links.map((existing) => existing.studentId)}
      />
      <div className="tv-stack tv-stack--tight">
        <Field label="Relationship">
          <Select value={relationship} onChange={({ target }) => setRelationship(target.value as GuardianRelationship)}>
            {relationshipOptions}
          </Select>
        </Field>
        <div className="tv-new-parent-link__roles">
          <Checkbox label="Primary guardian" checked={isPrimary} onChange={setIsPrimary} />
          <Checkbox label="Emergency contact" checked={isEmergencyContact} onChange={setIsEmergencyContact} />
        </div>
      </div>
      <div className="tv-form-actions">
        <Button type="submit" variant="primary" loading={busy} disabled={!studentId}>
          {busy ? 'Linking…' : 'Add link'}
        </Button>
      </div>
    </form>
  )
}
