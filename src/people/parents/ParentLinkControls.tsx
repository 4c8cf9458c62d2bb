/*
 * Edits or removes one existing student link in place, without a form or a save button. Each
 * control sends its request at once through a shared useWrite. The controls read their state from
 * the link prop and keep no copy, so a change becomes visible when the caller passes the updated
 * link.
 */
import { Check } from 'lucide-react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { GuardianRelationship } from '../../data/people/students.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { deleteParentLink, type ParentLink, type ParentLinkUpdateInput, updateParentLink } from '../parentWrites.ts'
import { relationshipOptions } from './parentWording.ts'

/**
 * The controls for one linked student. Each sends only its own field, because a colleague may be changing another one.
 */
export function ParentLinkControls({ parentId, link }: { parentId: Uuid; link: ParentLink }) {
  // One busy flag covers all the controls: the fieldset disables them together, so a second change
  // cannot start from this row while the first is being sent.
  const { busy, write } = useWrite('parents')
  const isActive = link.status === 'active'

  // Takes a partial update, so clicking "Primary" on a link with isPrimary false sends {
  // isPrimary: true } and nothing about the status or relationship. The new value is computed from
  // the link as last rendered.
  const change = (changes: ParentLinkUpdateInput) =>
    void write(() => updateParentLink(parentId, link.id, changes), {
      done: 'Link updated',
      failed: 'Failed to update link',
    })
  // Deletes the link record between parent and student; deactivating instead keeps the record with
  // the status 'inactive'.
  const remove = () =>
    void write(() => deleteParentLink(parentId, link.id), {
      done: 'Student link removed',
      failed: 'Failed to remove link',
    })

  return (
    <fieldset disabled={busy} aria-label="Change this link" className="tv-parent-links__controls">
      <Select
        aria-label="Relationship"
        value={link.relationship}
        disabled={busy}
        onChange={({ target }) => change({ relationship: target.value as GuardianRelationship })}
      >
        {relationshipOptions}
      </Select>
      <FlagButton isSet={link.isPrimary} onClick={() => change({ isPrimary: !link.isPrimary })}>
        Primary
      </FlagButton>
      <FlagButton
        isSet={link.isEmergencyContact}
        onClick={() => change({ isEmergencyContact: !link.isEmergencyContact })}
      >
        Emergency
      </FlagButton>
      <Button type="button" size="sm" onClick={() => change({ status: isActive ? 'inactive' : 'active' })}>
        {isActive ? 'Deactivate' : 'Activate'}
      </Button>
      <Button type="button" size="sm" variant="danger" onClick={remove}>
        Remove
      </Button>
    </fieldset>
  )
}

/**
 * A toggle whose state is given by the caller. aria-pressed tells screen readers what the check
 * mark shows, which is why the icon itself is hidden from them.
 */
function FlagButton({ isSet, onClick, children }: { isSet: boolean; onClick: () => void; children: string }) {
  return (
    <Button type="button" size="sm" variant="outline" aria-pressed={isSet} onClick={onClick}>
      {isSet && <Check aria-hidden="true" />}
      {children}
    </Button>
  )
}
