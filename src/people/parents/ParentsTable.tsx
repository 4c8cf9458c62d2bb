/*
 * Shows guardians as a table for wider screens, with name, contact, linked children and status.
 * The canWrite flag governs the name link, opening a row and the row menu together, so a reader
 * without it gets a plain table.
 */
import type { ParentListItem } from '../../data/parents.ts'
import { type DataColumn, DataTable } from '../../shell/kit/DataTable.tsx'
import { PersonName } from '../PersonName.tsx'
import type { ParentRowsProps } from './ParentCards.tsx'
import { ParentRowMenu } from './ParentRowMenu.tsx'
import { ParentStatusBadge } from './ParentStatusBadge.tsx'
import { parentSubtitle } from './parentWording.ts'
import { parentLink, useOpenParent } from './useOpenParent.ts'
import './parents.css'

/**
 * A function because the name cell depends on canWrite; without it, link is false.
 */
const columns = (canWrite: boolean): DataColumn<ParentListItem>[] => [
  {
    head: 'Guardian',
    cell: (parent) => (
      <PersonName
        personId={parent.id}
        name={parent.name}
        subtitle={parentSubtitle(parent)}
        link={canWrite && parentLink(parent)}
      />
    ),
  },
  {
    head: 'Contact',
    // A present email is shown in normal text and a missing one muted, while the phone line is
    // muted either way.
    cell: ({ email, phone }) => (
      <>
        <div className={email ? 'tv-truncate' : 'tv-muted'}>{email || 'No email'}</div>
        <div className="tv-muted tv-number">{phone || 'No phone'}</div>
      </>
    ),
    width: '26%',
  },
  { head: 'Linked children', cell: ({ linkedChildrenDisplay }) => linkedChildrenDisplay, width: '18%' },
  { head: 'Status', cell: (parent) => <ParentStatusBadge parent={parent} />, width: '21%' },
]
/**
 * Kept outside the component so that its identity stays the same between renders.
 */
const menu = (parent: ParentListItem) => <ParentRowMenu parent={parent} />

export function ParentsTable({ rows, canWrite, footer }: ParentRowsProps) {
  // Called even when canWrite is false, since hooks must run in the same order on each render.
  const open = useOpenParent()
  return (
    <div className="tv-parents-table">
      <DataTable
        label="Guardians"
        rows={rows}
        rowKey={({ id }) => id}
        rowHeight={48}
        columns={columns(canWrite)}
        onOpen={canWrite ? open : undefined}
        actions={canWrite ? menu : undefined}
      />
      {footer}
    </div>
  )
}
