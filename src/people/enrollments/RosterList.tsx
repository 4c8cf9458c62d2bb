import { SearchX } from 'lucide-react'
import type { EnrollmentListItem } from '../../data/enrollments.ts'
import { ChangingRows } from '../../shell/kit/ChangingRows.tsx'
import { ListPanel } from '../../shell/kit/ListPanel.tsx'
import { RosterTable } from './RosterTable.tsx'
import type { Roster } from './useRoster.ts'

const TEXTS = {
  needsInstitute: 'Select an institute to manage enrollments.',
  forbidden: 'You do not have access to enrollments.',
  error: 'Failed to load enrollments.',
}

interface RosterListProps {
  roster: Roster
  /** Absent where nothing may be changed. */
  onEdit?: (enrollment: EnrollmentListItem) => void
  /** What to say when there is nobody to show. */
  emptyHint: string
}

export function RosterList({ roster: { list, query }, onEdit, emptyHint }: RosterListProps) {
  return (
    <ChangingRows isChanging={query.isPlaceholderData} label="Loading enrollments…">
      <ListPanel
        list={list}
        things="enrollments"
        texts={TEXTS}
        empty={{ icon: <SearchX />, title: 'No enrollments found', hint: emptyHint }}
        onRetry={() => void query.refetch()}
      >
        {(rows) => <RosterTable rows={rows} onEdit={onEdit} />}
      </ListPanel>
    </ChangingRows>
  )
}
