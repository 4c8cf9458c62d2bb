/*
 * Shows the portal accounts as four counts by role above one table. Counts and rows both come from
 * the constant `DEMO_PORTAL_ACCOUNTS`, so the view takes no props and holds no state. The table
 * hands an account to the cell functions, which pick the optional fields that suit a student, a
 * parent or a member of staff.
 */
import { GraduationCap, Shield, UserRound, Users } from 'lucide-react'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { CellLines } from '../../shell/kit/lists/CellLines.tsx'
import { type DataColumn, DataTable } from '../../shell/kit/lists/DataTable.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { StatusBadge, type StatusBadges } from '../../shell/kit/StatusBadge.tsx'
import { DEMO_PORTAL_ACCOUNTS, type PortalAccount } from './portalAccounts.ts'
import { aliasesOf } from './studentRoster.ts'

const STATUSES: StatusBadges<PortalAccount['status']> = {
  active: { label: 'Active', tone: 'success' },
  pending: { label: 'Pending', tone: 'warning' },
  suspended: { label: 'Suspended', tone: 'danger' },
}

/** The person's class, children or department. */
function belonging({ classSection, rollNo, linkedChildren, department, subjects }: PortalAccount) {
  // The order of the tests chooses the case: students carry `classSection`, parents carry
  // `linkedChildren`, and staff have neither and fall through. The student 'STU-1045' gives '12-A
  // · Roll 10'.
  if (classSection) return `${classSection} · Roll ${rollNo}`
  if (linkedChildren) return linkedChildren.map((child) => `${child.name}, ${child.classSection}`).join(' · ')
  // `filter(Boolean)` drops a missing part together with its separator. The office account has no
  // subjects and gives 'Administration', while a teacher gives 'English · English, History'.
  return [department, subjects?.join(', ')].filter(Boolean).join(' · ')
}

/** Ids that the platform's apps use for the person. */
const numbers = ({ studentId, employeeId }: PortalAccount) => (
  <CellLines more={[aliasesOf(studentId).join(' · ')]}>{studentId ?? employeeId ?? '—'}</CellLines>
)

const columns: DataColumn<PortalAccount>[] = [
  { head: 'Name', cell: ({ name, email }) => <CellLines more={[email]}>{name}</CellLines> },
  { head: 'Number', cell: numbers, mono: true, phone: 'hidden' },
  {
    head: 'Role',
    cell: ({ role, portal }) => <CellLines more={[`${portal} portal`]}>{role}</CellLines>,
    phone: 'plain',
  },
  { head: 'Belongs to', cell: belonging, phone: 'plain' },
  { head: 'Last login', cell: ({ lastLogin }) => lastLogin },
  { head: 'Status', cell: ({ status }) => <StatusBadge badges={STATUSES} status={status} />, phone: 'badge' },
]

/**
 * Counts accounts whatever their status, so suspended and pending ones are included. For 'Parent'
 * the result is 4, one of them pending.
 */
const countOf = (role: PortalAccount['role']) => DEMO_PORTAL_ACCOUNTS.filter((account) => account.role === role).length

/** The portal accounts of the demonstration school. */
function PortalAccountsView() {
  return (
    <PageStack>
      <KpiGrid>
        <KpiCard label="Students" value={countOf('Student')} icon={<GraduationCap />} />
        <KpiCard label="Parents" value={countOf('Parent')} icon={<Users />} />
        <KpiCard label="Teachers" value={countOf('Teacher')} icon={<UserRound />} />
        <KpiCard label="Office" value={countOf('Sub-admin')} icon={<Shield />} />
      </KpiGrid>
      <Card>
        <CardHeader title="Portal accounts" hint="Students, their parents, teachers and the office" />
        <DataTable label="Portal accounts" rows={DEMO_PORTAL_ACCOUNTS} columns={columns} />
      </Card>
    </PageStack>
  )
}

export { PortalAccountsView as component }
