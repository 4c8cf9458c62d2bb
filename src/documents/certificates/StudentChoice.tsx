import { use, useCallback, useDeferredValue, useMemo, useState } from 'react'
import { searchFor } from '../../core/format/searchText.ts'
import { VirtualizedDirectoryList } from '../../shell/directory/VirtualizedDirectoryList.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { Checkbox } from '../../shell/kit/fields/Checkbox.tsx'
import { SearchInput } from '../../shell/kit/fields/SearchInput.tsx'
import { ListTicks } from '../../shell/kit/lists/TickedName.tsx'
import type { CertificateStudent } from './fieldRows.ts'

interface StudentChoiceProps {
  students: readonly CertificateStudent[]
  selectedIds: ReadonlySet<string>
  onSelect: (change: (ids: ReadonlySet<string>) => ReadonlySet<string>) => void
}

/** Whoever is selected stays so while a search shows others. */
export function StudentChoice({ students, selectedIds, onSelect }: StudentChoiceProps) {
  const [query, setQuery] = useState('')
  const sought = useDeferredValue(query)
  const byName = useMemo(() => students.toSorted((one, other) => one.name.localeCompare(other.name)), [students])
  const visible = useMemo(() => {
    const isFound = searchFor(sought)
    return byName.filter(({ name, grade, admissionNumber, rollNo }) => isFound([name, grade, admissionNumber, rollNo]))
  }, [byName, sought])
  const tick = useCallback(
    (id: string, isTicked: boolean) =>
      onSelect((ids) => new Set([...ids].filter((other) => other !== id).concat(isTicked ? id : []))),
    [onSelect],
  )
  const ticks = useMemo(() => ({ has: (id: string) => selectedIds.has(id), tick }), [selectedIds, tick])

  return (
    <div className="tv-cert-choice">
      <SearchInput
        type="search"
        placeholder="Search name, class, admission no."
        value={query}
        onChange={({ target }) => setQuery(target.value)}
      />
      <div className="tv-row">
        <Button
          type="button"
          disabled={visible.length === 0}
          onClick={() => onSelect((ids) => new Set([...ids, ...visible.map(({ id }) => id)]))}
        >
          Select visible
        </Button>
        <Button
          type="button"
          variant="ghost"
          disabled={selectedIds.size === 0}
          onClick={() => onSelect(() => new Set())}
        >
          Clear
        </Button>
      </div>
      {visible.length === 0 ? (
        <EmptyState title="No students" hint="Try a different search." />
      ) : (
        <ListTicks value={ticks}>
          <VirtualizedDirectoryList
            label="Students"
            className="tv-cert-choice__list"
            items={visible}
            getKey={idOf}
            renderRow={tickOf}
            estimateRowHeight={48}
          />
        </ListTicks>
      )}
    </div>
  )
}

const idOf = ({ id }: CertificateStudent) => id
const tickOf = (student: CertificateStudent) => <StudentTick student={student} />

function StudentTick({ student }: { student: CertificateStudent }) {
  const { id, name, grade, admissionNumber } = student
  const ticks = use(ListTicks)!
  return (
    <Checkbox
      className="tv-cert-choice__student"
      label={name}
      hint={[grade, admissionNumber].filter(Boolean).join(' · ')}
      checked={ticks.has(id)}
      onChange={(isTicked) => ticks.tick(id, isTicked)}
    />
  )
}
