import type { Uuid } from '../../../core/api/wireTypes.ts'
import { lastTenDigits } from '../../../core/format/phone.ts'
import { singleSpaced } from '../../../core/format/searchText.ts'
import { type ParentDto, parentDtoToListItem, useParentDetailQuery } from '../../../data/parents.ts'
import { bringIntoView } from '../../../shell/kit/fields/bringIntoView.ts'
import { useParentsByPhone } from './parentLookup.ts'

interface ParentMatchesProps {
  instituteId: Uuid
  /** All ten digits. */
  phone: string
  /** Of the new student, as far as it is written. */
  studentName: string
  chosenId: Uuid | null
  onChoose: (parent: ParentDto) => void
}

/** In a low window it appears below the buttons of the form. That of a sibling, which knows the parent, stays at its top. */
function showToWhoTypes(match: HTMLButtonElement | null) {
  const field = document.activeElement
  if (!(field instanceof HTMLElement) || !match?.closest('fieldset')?.contains(field)) return
  bringIntoView(match)
  // Above the keyboard of a phone there may be no room for both.
  bringIntoView(field)
}

/** Tells whether the phone number belongs to a known parent, which makes the new student a sibling. */
export function ParentMatches({ instituteId, phone, studentName, chosenId, onChoose }: ParentMatchesProps) {
  const { data: parents = [], isPending, isError } = useParentsByPhone(instituteId, phone)
  return (
    <div role="status" className="tv-parent-matches">
      <p className="tv-text-small">{news({ isPending, isError, isKnown: parents.length > 0 })}</p>
      {parents.map((parent) => (
        <button
          key={parent.id}
          ref={showToWhoTypes}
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

/** Who is with the school already: a child that is added again gets a second roll number and a second bill. */
function LinkedChildren({
  instituteId,
  parentId,
  studentName,
}: Pick<ParentMatchesProps, 'instituteId' | 'studentName'> & { parentId: Uuid }) {
  const { data } = useParentDetailQuery(instituteId, parentId)
  const children = Object.values(data?.parent?.linkStudentLabels ?? {})
  const name = singleSpaced(studentName).toLowerCase()
  const known = children.find((child) => child.toLowerCase().replace(/ \([^)]*\)$/, '') === name)
  return (
    <>
      <span className="tv-text-tiny tv-muted">{children.join(' · ')}</span>
      {known && <strong className="tv-text-small tv-danger-text">{known} is already a student.</strong>}
    </>
  )
}

function news(lookup: { isPending: boolean; isError: boolean; isKnown: boolean }) {
  if (lookup.isPending) return 'Checking for existing parent…'
  if (lookup.isKnown) return 'Existing parent found — select to link this child as a sibling'
  if (lookup.isError) return 'Could not check for an existing parent — one with this phone will still be linked.'
  return 'No existing parent with this phone — a new parent will be created.'
}

function describe(parent: ParentDto) {
  const { phone, email, linkedChildrenCount, linkedChildrenLabel } = parentDtoToListItem(parent)
  return [lastTenDigits(phone), email, linkedChildrenCount > 0 && linkedChildrenLabel].filter(Boolean).join(' · ')
}
