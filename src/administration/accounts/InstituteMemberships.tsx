/*
 * Lists the memberships of the current institute, narrowed by a status filter, and opens an edit
 * or a removal dialog from a row's menu. The page wrapper supplies the institute and the filter,
 * and the query takes both. One state value holds the open dialog together with its membership, so
 * at most one dialog shows at a time and closing it means setting that value to null.
 */
import { useCallback, useState } from 'react'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { formatShortDate } from '../../core/format/dates.ts'
import { sentenceCase } from '../../core/format/words.ts'
import { type MembershipListItem, useAccountsMembershipsQuery } from '../../data/administration/memberships.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { CellLines } from '../../shell/kit/lists/CellLines.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { RowMenu } from '../../shell/kit/lists/RowMenu.tsx'
import { StatusBadge } from '../../shell/kit/StatusBadge.tsx'
import { MembershipDialog, RemoveMembershipDialog } from './MembershipDialogs.tsx'
import { MEMBERSHIP_BADGES, STATUS_OPTIONS } from './membershipStatus.ts'

const columns: DataColumn<MembershipListItem>[] = [
  {
    head: 'Member',
    // The email gets its own line only if it differs from the label. A member whose label already
    // is the email would otherwise show the same address twice.
    cell: ({ identityLabel, email }) => (
      <CellLines more={[email === identityLabel ? '' : (email ?? '')]}>
        <span className="tv-strong">{identityLabel}</span>
      </CellLines>
    ),
  },
  {
    head: 'Status',
    cell: ({ status }) => <StatusBadge badges={MEMBERSHIP_BADGES} status={status} />,
    phone: 'badge',
    width: '8rem',
  },
  { head: 'Roles', cell: ({ rolesLabel }) => sentenceCase(rolesLabel) || '—', width: '30%' },
  { head: 'Joined', cell: ({ createdAt }) => formatShortDate(createdAt), width: '8rem' },
]

/**
 * Keeps the component itself, so rendering needs no switch between the dialogs. Both dialogs take
 * the same props, which is why the type of one covers the other.
 */
type OpenDialog = { Dialog: typeof MembershipDialog; membership: MembershipListItem }

/** All members of the institute, including those who cannot sign in to this application. */
export const InstituteMemberships = institutePage({ status: '' }, function InstituteMemberships(page) {
  const { instituteId, filters, setFilters } = page
  // An empty status is the filter's start value and also the value of the "All statuses" option.
  const memberships = useListRows(useAccountsMembershipsQuery(instituteId, filters.status))
  const [open, setOpen] = useState<OpenDialog | null>(null)
  const ownId = useAuth().user?.id
  // Keeps its identity between renders until the user's ID changes. The state setter is stable in
  // React and can be left out of the dependencies.
  const rowMenu = useCallback(
    (membership: MembershipListItem) => (
      <RowMenu
        label={`Actions for ${membership.identityLabel}`}
        items={[
          { label: 'Edit', writes: true, onSelect: () => setOpen({ Dialog: MembershipDialog, membership }) },
          // Administrators cannot remove themselves: if the only administrator did, nobody could restore the
          // membership.
          membership.userId !== ownId && {
            label: 'Remove',
            danger: true,
            writes: true,
            onSelect: () => setOpen({ Dialog: RemoveMembershipDialog, membership }),
          },
        ]}
      />
    ),
    [ownId],
  )

  // An open dialog gets the membership's current row from the list, so it sees reloaded data. If
  // the row is no longer listed, for example because its new status does not match the filter, the
  // copy stored at opening keeps the dialog supplied.
  return (
    <Card>
      <CardHeader
        title="Institute memberships"
        hint="Institute memberships and roles"
        action={
          <Select
            aria-label="Status"
            className="tv-w-sm"
            value={filters.status}
            onChange={({ target }) => setFilters({ status: target.value })}
          >
            <option value="">All statuses</option>
            {optionsOf(STATUS_OPTIONS)}
          </Select>
        }
      />
      <DataList
        list={memberships}
        things="memberships"
        texts={{ needsInstitute: 'Select an institute to load memberships.' }}
        columns={columns}
        rowHeight={56}
        cardHeight={116}
        actions={instituteId ? rowMenu : undefined}
        empty={{ title: 'No memberships found for this institute.' }}
      />
      {instituteId && open && (
        <open.Dialog
          instituteId={instituteId}
          membership={memberships.items.find(({ id }) => id === open.membership.id) ?? open.membership}
          onClose={() => setOpen(null)}
        />
      )}
    </Card>
  )
})
