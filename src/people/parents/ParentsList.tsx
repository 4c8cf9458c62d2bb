/*
 * Connects the paged guardians with the panel around them: the panel takes the list and passes
 * rows to the layout for the screen size, while the footer loads further pages.
 */
import { SearchX } from 'lucide-react'
import { ListPanel } from '../../shell/kit/ListPanel.tsx'
import { LoadMore } from '../../shell/kit/LoadMore.tsx'
import { usePhone } from '../../shell/kit/useMediaQuery.ts'
import { ParentCards } from './ParentCards.tsx'
import { ParentsTable } from './ParentsTable.tsx'
import type { ParentPages } from './useParentPages.ts'

interface ParentsListProps {
  parents: ParentPages
  canWrite: boolean
  /** What to say when there is nobody to show. */
  emptyHint: string
}

export function ParentsList({ parents, canWrite, emptyHint }: ParentsListProps) {
  const { list, pages } = parents
  // Both components accept ParentRowsProps. Crossing the phone width mounts the other one, which
  // discards state inside the rows, such as an open dialog.
  const Rows = usePhone() ? ParentCards : ParentsTable
  return (
    <ListPanel
      list={list}
      things="guardians"
      empty={{ icon: <SearchX />, title: 'No guardians found', hint: emptyHint }}
      onRetry={() => void pages.refetch()}
    >
      {(rows) => <Rows rows={rows} canWrite={canWrite} footer={<LoadMore pages={pages} />} />}
    </ListPanel>
  )
}
