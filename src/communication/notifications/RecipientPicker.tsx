import { useCallback, useDeferredValue, useId, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { type MessageRecipient, useRecipientChoiceQuery } from '../../data/notifications/messages.ts'
import { VirtualizedDirectoryList } from '../../shell/directory/VirtualizedDirectoryList.tsx'
import { keepUnsent } from '../../shell/form/keepUnsent.ts'
import { Checkbox } from '../../shell/kit/fields/Checkbox.tsx'
import { FieldHead } from '../../shell/kit/fields/FieldHead.tsx'
import { SearchInput } from '../../shell/kit/fields/SearchInput.tsx'
import { findOptions } from '../../shell/kit/fields/searchOptions.ts'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { SearchResult } from '../../shell/search/SearchResult.tsx'
import { useParentAccounts } from '../messages/useParentAccounts.ts'
import { type ListedRecipient, linkedParentsText, listedRecipients, toggleRecipient } from './recipients.ts'

const HINT = 'Students show class-section; selecting a student also sends to linked parents'

interface RecipientPickerProps {
  instituteId: Uuid
  ticked: readonly Uuid[]
  onChange: (ticked: Uuid[]) => void
  error?: string | false | null
}

export function RecipientPicker({ instituteId, ticked, onChange, error }: RecipientPickerProps) {
  const labelId = useId()
  const [search, setSearch] = useState('')
  // Keeps typing responsive while the long list is filtered.
  const searched = useDeferredValue(search)
  const parents = useParentAccounts(instituteId)
  const listed = useCallback((everybody: MessageRecipient[]) => listedRecipients(everybody, parents), [parents])
  const people = useListRows(useRecipientChoiceQuery(instituteId), listed)
  const isLoading = people.status === 'loading'
  const found = findOptions(people.items, searched)

  const row = (person: ListedRecipient) => (
    <Checkbox
      className="tv-recipient"
      label={person.label}
      hint={linkedParentsText(person)}
      checked={ticked.includes(person.userId)}
      onChange={() => onChange(toggleRecipient(ticked, person, people.items))}
    />
  )

  return (
    <div role="group" aria-labelledby={labelId} className="tv-field">
      <FieldHead
        id={labelId}
        label="People"
        required
        hint={ticked.length > 0 ? `${ticked.length} selected` : HINT}
        error={error}
      />
      <div className="tv-recipients">
        <SearchInput
          placeholder="Search name, class…"
          value={search}
          disabled={isLoading}
          onChange={({ target }) => setSearch(target.value)}
          onKeyDown={keepUnsent}
        />
        <SearchResult text={searched} items={found} />
        <ListPanel
          list={people}
          things="people"
          empty={{ title: 'No people found' }}
          skeleton={<p className="tv-recipients__note">Loading people…</p>}
        >
          {() =>
            found.length === 0 ? (
              <p className="tv-recipients__note">No matches</p>
            ) : (
              <VirtualizedDirectoryList
                key={searched}
                label="People"
                items={found}
                getKey={({ userId }) => userId}
                estimateRowHeight={48}
                renderRow={row}
              />
            )
          }
        </ListPanel>
      </div>
    </div>
  )
}
