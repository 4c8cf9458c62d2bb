/*
 * Shows the institute's logins as three figures and a list. Both come from the same query result,
 * so the figures always describe the rows below them. The counting happens here, over the loaded
 * items, and is held back until the list is known. Nothing is edited in this view: its buttons
 * lead to the permissions page.
 */
import { isListKnown, unknownFigure } from '../../core/listState.ts'
import type { AccessAssigneeRecord } from '../../data/administration/accessRoles.ts'
import { useAccessAssigneesQuery } from '../../data/administration/permissionsAccess.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { CellLines } from '../../shell/kit/lists/CellLines.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { PageButtonLink } from '../../shell/links/PageLink.tsx'
import { LoginIdentity, LoginStatus } from '../permissions/loginLook.tsx'

/**
 * Wording for the kind of person a login is linked to. A login without a linked person reads
 * "Unlinked" instead.
 */
const PEOPLE = { teacher: 'Teacher', staff: 'Staff' }

/**
 * Defined outside the component, so the list receives the same array on each render. LoginIdentity
 * and LoginStatus are used directly as cells and therefore receive the whole record.
 */
const columns: DataColumn<AccessAssigneeRecord>[] = [
  {
    head: 'User',
    cell: ({ displayName, linkedPersonType }) => (
      <CellLines more={[linkedPersonType ? PEOPLE[linkedPersonType] : 'Unlinked']}>
        <span className="tv-strong">{displayName}</span>
      </CellLines>
    ),
  },
  { head: 'Login identity', cell: LoginIdentity, width: '30%', phone: 'plain' },
  {
    head: 'Role',
    // Three assigned sections read "3 class · section". With none, the second line is left empty
    // rather than showing a zero.
    cell: ({ accessRoleName, assignedSectionKeys: { length } }) => (
      <CellLines more={[length > 0 ? `${length} class · section` : '']}>{accessRoleName}</CellLines>
    ),
    width: '12rem',
  },
  { head: 'Status', cell: LoginStatus, width: '8rem', phone: 'badge' },
]

/** Lists the users who can sign in. Logins are created and removed on the Roles page. */
export const StaffAccounts = institutePage({}, function StaffAccounts({ instituteId }) {
  const logins = useListRows(useAccessAssigneesQuery(instituteId))
  // Until the list is known its items say nothing about the real number, so a substitute figure is
  // shown instead of a misleading 0.
  const figureOf = (rows: unknown[]) => (isListKnown(logins) ? rows.length : unknownFigure(logins))
  // Used in the card's header and in the empty list, with a different label in each.
  const manageLink = (label: string) => (
    <PageButtonLink to="/permissions" size="sm">
      {label}
    </PageButtonLink>
  )
  // A login with neither of the two counted statuses appears only in the total. Ten logins with
  // seven active and two suspended therefore show 10, 7 and 2.
  const countOf = (status: AccessAssigneeRecord['membershipStatus']) =>
    figureOf(logins.items.filter(({ membershipStatus }) => membershipStatus === status))

  return (
    <>
      <KpiGrid className="tv-kpi-grid--3">
        <KpiCard label="Staff accounts" value={figureOf(logins.items)} />
        <KpiCard label="Active" value={countOf('active')} />
        <KpiCard label="Suspended" value={countOf('suspended')} />
      </KpiGrid>
      <Card>
        <CardHeader
          title="Staff Admin accounts"
          hint="Teachers and staff with Roles & Access login · OTP + password every session"
          action={manageLink('Manage in Roles & Access')}
        />
        <DataList
          list={logins}
          things="staff accounts"
          texts={{ needsInstitute: 'Choose an institute to view staff Admin accounts.' }}
          columns={columns}
          rowHeight={56}
          cardHeight={128}
          empty={{
            title: 'No staff Admin accounts yet',
            hint: 'Assign teachers or staff under Roles & Access to enable Admin login.',
            action: manageLink('Open Roles & Access'),
          }}
        />
      </Card>
    </>
  )
})
