/*
 * Shows guardians as a virtualized list of cards, each with its status, contact details and linked
 * children. Tapping a card opens the guardian through useOpenParent.
 */
import { type ReactNode, useCallback } from 'react'
import type { ParentListItem } from '../../data/parents.ts'
import { VirtualizedDirectoryList } from '../../shell/directory/VirtualizedDirectoryList.tsx'
import { PeopleCard } from '../PeopleCard.tsx'
import { ParentRowMenu } from './ParentRowMenu.tsx'
import { ParentStatusBadge } from './ParentStatusBadge.tsx'
import { parentSubtitle } from './parentWording.ts'
import { useOpenParent } from './useOpenParent.ts'

/**
 * Exported because the table takes the same props, which lets the list swap one component for the
 * other.
 */
export interface ParentRowsProps {
  rows: ParentListItem[]
  /**
   * When false, the cards get no row menu.
   */
  canWrite: boolean
  /** After the last row. */
  footer: ReactNode
}

/** The phone's form of the list. */
export function ParentCards({ rows, canWrite, footer }: ParentRowsProps) {
  const open = useOpenParent()
  // Keeps the same function between renders until canWrite or open changes. In the contact line,
  // filter(Boolean) drops an empty phone or email, so a guardian with just a phone shows no stray
  // " · ".
  const renderRow = useCallback(
    (parent: ParentListItem) => (
      <PeopleCard
        name={parent.name}
        subtitle={parentSubtitle(parent)}
        personId={parent.id}
        status={<ParentStatusBadge parent={parent} />}
        meta={
          <div className="tv-grow">
            <div className="tv-truncate">{[parent.phone, parent.email].filter(Boolean).join(' · ')}</div>
            {parent.linkedChildrenDisplay}
          </div>
        }
        menu={canWrite && <ParentRowMenu parent={parent} />}
        onOpen={() => open(parent)}
      />
    ),
    [canWrite, open],
  )
  return (
    <VirtualizedDirectoryList
      items={rows}
      getKey={({ id }) => id}
      estimateRowHeight={96}
      renderRow={renderRow}
      footer={footer}
    />
  )
}
