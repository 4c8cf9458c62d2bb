import { useDeferredValue, useMemo, useState } from 'react'
import { searchFor } from '../../core/format/searchText.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { SearchInput } from '../../shell/kit/fields/SearchInput.tsx'
import { SearchResult } from '../../shell/search/SearchResult.tsx'
import { StudentTicks } from '../StudentTicks.tsx'
import type { CertificateStudent } from './fieldRows.ts'

interface StudentChoiceProps {
  students: readonly CertificateStudent[]
  selectedIds: ReadonlySet<string>
  onSelect: (ids: ReadonlySet<string>) => void
}

/** Selects students. A search does not change the selection. */
export function StudentChoice({ students, selectedIds, onSelect }: StudentChoiceProps) {
  const [query, setQuery] = useState('')
  // Deferred, so that typing stays fast while the list is filtered.
  const sought = useDeferredValue(query)
  const byName = useMemo(() => students.toSorted((one, other) => one.name.localeCompare(other.name)), [students])
  const visible = useMemo(() => {
    const isFound = searchFor(sought)
    return byName.filter(({ name, grade, admissionNumber, rollNo }) => isFound([name, grade, admissionNumber, rollNo]))
  }, [byName, sought])

  return (
    <div className="tv-stack tv-stack--tight">
      <SearchInput
        type="search"
        placeholder="Search name, class, admission no."
        value={query}
        onChange={({ target }) => setQuery(target.value)}
      />
      <SearchResult text={sought} items={visible} />
      <div className="tv-row">
        <Button
          type="button"
          disabled={visible.length === 0}
          onClick={() => onSelect(new Set([...selectedIds, ...visible.map(({ id }) => id)]))}
        >
          Select visible
        </Button>
        <Button type="button" variant="ghost" disabled={selectedIds.size === 0} onClick={() => onSelect(new Set())}>
          Clear
        </Button>
      </div>
      {visible.length === 0 ? (
        <EmptyState title="No students" hint="Try a different search." />
      ) : (
        <StudentTicks students={visible} selectedIds={selectedIds} onChange={onSelect} />
      )}
    </div>
  )
}
