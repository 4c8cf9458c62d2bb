import type { Uuid } from '../../../core/api/wireTypes.ts'
import { lastTenDigits } from '../../../core/format/phone.ts'
import { isSameText } from '../../../core/format/searchText.ts'
import { type ParentDto, parentDtoToListItem, useParentDetailQuery } from '../../../data/people/parents.ts'
import { bringIntoView } from '../../../shell/kit/fields/bringIntoView.ts'
import { useParentsByPhone } from './parentLookup.ts'

interface ParentMatchesProps {
  instituteId: Uuid
  /** All ten digits. */
  phone: string
  /** The new student's name as typed so far. */
  studentName: string
  chosenId: Uuid | null
  onChoose: (parent: ParentDto) => void
}

/**
 * Scrolls to the match, which a low window hides below the form's buttons. Only while the user types in the parent's
 * fields: the form for a sibling already has a parent and stays at its top.
 */
function keepMatchInView(match: HTMLButtonElement | null) {
  const field = document.activeElement
  if (!(field instanceof HTMLElement) || !match?.closest('fieldset')?.contains(field)) return
  bringIntoView(match)
  // The focused field has priority when a phone's keyboard leaves no room for both.
  bringIntoView(field)
}

/** Shows the known parents with this phone number. Choosing one makes the new student a sibling. */
export function ParentMatches({ instituteId, phone, studentName, chosenId, onChoose }: ParentMatchesProps) {
  const { data: parents = [], isPending, isError } = useParentsByPhone(instituteId, phone)
  return (
    <div role="status" className="tv-parent-matches">
      <p className="tv-text-small">{lookupText({ isPending, isError, isKnown: parents.length > 0 })}</p>
      {parents.map((parent) => (
        <button
          key={parent.id}
          ref={keepMatchInView}
          type="button"
          aria-pressed={parent.id === chosenId}
          className="tv-parent-matches__parent"
          onClick={() => onChoose(parent)}
        >
          <span className="tv-strong">{parent.name}</span>
          <span className="tv-text-tiny tv-muted">{describe(parent)}</span>
          <LinkedChildren instituteId={instituteId} parentId={parent.id} studentName={studentName} />
        </button>
      ))}
    </div>
  )
}

/**
 * Lists the parent's children and warns when the new student is one of them: adding a child twice creates a second roll
 * number and a second bill.
 */
function LinkedChildren({
  instituteId,
  parentId,
  studentName,
}: Pick<ParentMatchesProps, 'instituteId' | 'studentName'> & { parentId: Uuid }) {
  const { data } = useParentDetailQuery(instituteId, parentId)
  const children = Object.values(data?.parent?.linkStudentLabels ?? {})
  const known = children.find((child) => isSameText(child.replace(/ \([^)]*\)$/, ''), studentName))
  return (
    <>
      <span className="tv-text-tiny tv-muted">{children.join(' · ')}</span>
      {known && <strong className="tv-text-small tv-danger-text">{known} is already a student.</strong>}
    </>
  )
}

function lookupText(lookup: { isPending: boolean; isError: boolean; isKnown: boolean }) {
  if (lookup.isPending) return 'Checking for existing parent…'
  if (lookup.isKnown) return 'Existing parent found — select to link this child as a sibling'
  if (lookup.isError) return 'Could not check for an existing parent — one with this phone will still be linked.'
  return 'No existing parent with this phone — a new parent will be created.'
}

function describe(parent: ParentDto) {
  const { phone, email, linkedChildrenCount, linkedChildrenLabel } = parentDtoToListItem(parent)
  return [lastTenDigits(phone), email, linkedChildrenCount > 0 && linkedChildrenLabel].filter(Boolean).join(' · ')
}
