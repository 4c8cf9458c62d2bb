import type { Uuid } from '../../../core/api/wireTypes.ts'
import { lastTenDigits } from '../../../core/format/phone.ts'
import { type ParentDto, parentDtoToListItem } from '../../../data/parents.ts'
import { useParentsByPhone } from './parentLookup.ts'

interface ParentMatchesProps {
  instituteId: Uuid
  /** All ten digits. */
  phone: string
  chosenId: Uuid | null
  onChoose: (parent: ParentDto) => void
}

/** Tells whether the phone number belongs to a known parent, which makes the new student a sibling. */
export function ParentMatches({ instituteId, phone, chosenId, onChoose }: ParentMatchesProps) {
  const { data: parents = [], isPending, isError } = useParentsByPhone(instituteId, phone)
  return (
    <div role="status" className="tv-parent-matches">
      <p className="tv-text-small">{news({ isPending, isError, isKnown: parents.length > 0 })}</p>
      {parents.map((parent) => (
        <button
          key={parent.id}
          type="button"
          aria-pressed={parent.id === chosenId}
          className="tv-parent-matches__parent"
          onClick={() => onChoose(parent)}
        >
          <span className="tv-strong">{parent.name}</span>
          <span className="tv-text-tiny tv-muted">{describe(parent)}</span>
        </button>
      ))}
    </div>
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
