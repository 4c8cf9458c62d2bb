/*
 * Renders guardians as cards on a phone and as a table elsewhere, from one set of props. Opening a
 * row and building its menu are left to the caller, so the component itself writes nothing and
 * does not navigate. Both forms show the same facts: name, contact, linked children and status.
 */
import { type ReactNode, useCallback } from 'react'
import { PeopleCard } from '../../data/PeopleCard.tsx'
import type { ParentListItem } from '../../data/parents.ts'
import { VirtualizedDirectoryList } from '../../shell/directory/VirtualizedDirectoryList.tsx'
import { type DataColumn, DataTable } from '../../shell/kit/DataTable.tsx'
import { usePhone } from '../../shell/kit/useMediaQuery.ts'
import { ParentStatusBadge } from './ParentStatusBadge.tsx'
import { parentSubtitle } from './parentFilters.ts'

interface ParentRowsProps {
  rows: ParentListItem[]
  onOpen: (parent: ParentListItem) => void
  /**
   * When left out, cards get an undefined menu and the table gets no actions.
   */
  menu?: (parent: ParentListItem) => ReactNode
  /** After the last row. */
  footer: ReactNode
}

/**
 * The props are passed on unchanged, so a prop added to ParentRowsProps reaches both forms.
 */
export function ParentRows(props: ParentRowsProps) {
  return usePhone() ? <ParentCards {...props} /> : <ParentTable {...props} />
}

function ParentCards({ rows, onOpen, menu, footer }: ParentRowsProps) {
  // renderRow keeps its identity as long as the caller passes the same menu and onOpen; functions
  // created inline on each render would undo the memoizing.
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
        menu={menu?.(parent)}
        onOpen={() => onOpen(parent)}
      />
    ),
    [menu, onOpen],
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

/**
 * Both parts truncate instead of wrapping, which keeps a cell at two lines and suits the table's
 * fixed row height.
 */
const TwoLines = ({ first, second }: { first: ReactNode; second: ReactNode }) => (
  <>
    <div className="tv-truncate">{first}</div>
    <div className="tv-truncate tv-muted tv-text-tiny tv-number">{second}</div>
  </>
)

/**
 * Defined outside the component, as the cells depend on the row alone, so the table gets the same
 * array on each render.
 */
const columns: DataColumn<ParentListItem>[] = [
  {
    head: 'Guardian',
    cell: (parent) => (
      <TwoLines first={<span className="tv-strong">{parent.name}</span>} second={parentSubtitle(parent)} />
    ),
  },
  {
    head: 'Contact',
    // The || also catches an empty string: email '' with phone '9876543210' shows "No email" above
    // the number.
    cell: ({ email, phone }) => <TwoLines first={email || 'No email'} second={phone || 'No phone'} />,
  },
  { head: 'Linked children', cell: ({ linkedChildrenDisplay }) => linkedChildrenDisplay, width: '20%' },
  { head: 'Status', cell: (parent) => <ParentStatusBadge parent={parent} />, width: '18%' },
]

/**
 * The footer is a sibling after the table, whereas the card list takes it as a prop.
 */
const ParentTable = ({ rows, onOpen, menu, footer }: ParentRowsProps) => (
  <>
    <DataTable
      label="Guardians"
      rows={rows}
      rowKey={({ id }) => id}
      rowHeight={60}
      onOpen={onOpen}
      actions={menu}
      columns={columns}
    />
    {footer}
  </>
)
