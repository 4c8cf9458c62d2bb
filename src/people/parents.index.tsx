import { linkOptions, useNavigate } from '@tanstack/react-router'
import { UserPlus } from 'lucide-react'
import { useState } from 'react'
import type { AccessStatus } from '../core/api/wireTypes.ts'
import { counted } from '../core/format/counted.ts'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { type ParentListItem, useParentsDirectoryInfiniteQuery } from '../data/people/parents.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { Badge } from '../shell/kit/Badge.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { CascadingFiltersMenu } from '../shell/kit/filters/CascadingFiltersMenu.tsx'
import { listFilters } from '../shell/kit/filters/filterGroups.ts'
import { PageToolbar } from '../shell/kit/filters/PageToolbar.tsx'
import { DataList } from '../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../shell/kit/lists/DataTable.tsx'
import { useLongListRows } from '../shell/kit/lists/listRows.ts'
import { RowMenu } from '../shell/kit/lists/RowMenu.tsx'
import { AddressSearchInput } from '../shell/search/AddressSearchInput.tsx'
import { useWrite } from '../shell/writes/useWrite.ts'
import { WriteButton } from '../shell/writes/WriteButton.tsx'
import { PersonName } from './PersonName.tsx'
import { AddParentDialog } from './parents/AddParentDialog.tsx'
import { DeleteParentDialog } from './parents/DeleteParentDialog.tsx'
import { PARENT_STATUS_OPTIONS, requestedParents, visibleParents } from './parents/parentFilters.ts'
import { parentSubtitle } from './parents/parentWording.ts'
import { updateParent } from './parentWrites.ts'
import { accessItems, BARRED_BADGES } from './portalAccess.tsx'

const parentLink = ({ id }: ParentListItem) =>
  linkOptions({ to: '/parents/$id', params: { id }, state: { fromList: true } })

const columns: DataColumn<ParentListItem>[] = [
  {
    head: 'Guardian',
    cell: (parent) => (
      <PersonName
        personId={parent.id}
        name={parent.name}
        subtitle={parentSubtitle(parent)}
        place={parent.linkedChildrenDisplay}
        link={parentLink(parent)}
      />
    ),
  },
  {
    head: 'Contact',
    cell: ({ email, phone }) => (
      <span className="tv-contact">
        <span className={email ? 'tv-truncate' : 'tv-muted'}>{email || 'No email'}</span>
        <span className="tv-muted tv-number">{phone || 'No phone'}</span>
      </span>
    ),
    width: '30%',
    phone: 'plain',
  },
  {
    head: 'Linked children',
    cell: ({ linkedChildrenDisplay }) => linkedChildrenDisplay,
    width: '8.5rem',
    phone: 'hidden',
  },
  { head: 'Status', cell: statusBadge, width: '9rem', phone: 'badge' },
]

function statusBadge({ accessStatus, inviteStatus }: ParentListItem) {
  const isInvited = inviteStatus === 'pending'
  return (
    BARRED_BADGES[accessStatus] ??
    (isInvited ? <Badge tone="warning">Pending invite</Badge> : <Badge tone="success">Active</Badge>)
  )
}

export const component = institutePage({ q: '', status: 'all' }, function ParentsPage(page) {
  const { instituteId, filters, setFilters, isFiltered } = page
  const [isAdding, setIsAdding] = useState(false)
  const query = useParentsDirectoryInfiniteQuery(instituteId, requestedParents(filters))
  const parents = useLongListRows(query, (rows) => visibleParents(rows, filters))

  return (
    <AppShell
      eyebrow="People"
      title={MODULE_LABELS.parents}
      subtitle={counted(parents.countText, 'guardian')}
      actions={
        instituteId && (
          <WriteButton variant="primary" onClick={() => setIsAdding(true)}>
            <UserPlus aria-hidden="true" /> Add Parent
          </WriteButton>
        )
      }
    >
      <Card>
        <PageToolbar>
          <AddressSearchInput
            placeholder="Search guardian, email, phone, or ID…"
            value={filters.q}
            onSearch={(q) => setFilters({ q })}
          />
          <CascadingFiltersMenu
            groups={[listFilters(filters, setFilters)('status', 'Status', 'All', PARENT_STATUS_OPTIONS)]}
          />
        </PageToolbar>
        <DataList
          list={parents}
          things="guardians"
          columns={columns}
          rowHeight={48}
          cardHeight={84}
          link={parentLink}
          actions={rowMenu}
          empty={{ hint: isFiltered ? 'Try another search or status filter.' : 'No guardians yet' }}
        />
      </Card>
      {instituteId && isAdding && <AddParentDialog instituteId={instituteId} onClose={() => setIsAdding(false)} />}
    </AppShell>
  )
})

const ACCESS_CHANGES: Record<AccessStatus, string> = {
  active: 'reactivated',
  hold: 'placed on hold',
  suspended: 'suspended',
}

const rowMenu = (parent: ParentListItem) => <ParentRowMenu parent={parent} />

function ParentRowMenu({ parent }: { parent: ParentListItem }) {
  const { id, name, phone, identityLabel, accessStatus, inviteStatus } = parent
  const navigate = useNavigate()
  const [isDeleting, setIsDeleting] = useState(false)
  const { busy, write } = useWrite('parents')

  const markInvited = () =>
    void write(() => updateParent(id, { inviteStatus: 'active' }), {
      done: 'Invite marked active',
      failed: 'Failed to update invite',
    })
  const setAccess = (status: AccessStatus) =>
    void write(() => updateParent(id, { accessStatus: status }), {
      done: `Parent ${ACCESS_CHANGES[status]}`,
      failed: 'Failed to update parent',
    })

  return (
    <>
      <RowMenu
        label="Parent actions"
        busy={busy}
        items={[
          { label: 'View details', onSelect: () => void navigate(parentLink(parent)) },
          inviteStatus === 'pending' && { label: 'Resend invite', onSelect: markInvited },
          ...accessItems(accessStatus, setAccess),
          'divider',
          { label: 'Delete', danger: true, writes: true, onSelect: () => setIsDeleting(true) },
        ]}
      />
      {isDeleting && (
        <DeleteParentDialog
          parent={parent}
          subtitle={`This will permanently remove ${name} (${identityLabel || phone}).`}
          onClose={() => setIsDeleting(false)}
        >
          Linked student records will remain available; only this parent account and its links are removed. This action
          cannot be undone.
        </DeleteParentDialog>
      )}
    </>
  )
}
