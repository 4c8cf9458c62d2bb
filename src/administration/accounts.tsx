/*
 * Stacks the list of sign-in accounts above the institute's membership list in one page frame. It
 * holds no state and passes no props, so each of the two sections gets its own data.
 */
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { PageStack } from '../shell/kit/PageStack.tsx'
import { InstituteMemberships } from './accounts/InstituteMemberships.tsx'
import { StaffAccounts } from './accounts/StaffAccounts.tsx'

function AccountsPage() {
  return (
    <AppShell
      eyebrow="People"
      title={MODULE_LABELS.accounts}
      subtitle="Staff Admin accounts · institute memberships · roles managed under Roles & Access"
    >
      <PageStack>
        <StaffAccounts />
        <InstituteMemberships />
      </PageStack>
    </AppShell>
  )
}

export { AccountsPage as component }
