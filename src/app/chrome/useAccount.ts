import { useRoutePermission } from '../../core/access/permissions.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import type { AuthUser } from '../../core/auth/session.ts'
import { visibleEmail } from '../../core/format/email.ts'
import { initialsOf } from '../../core/format/names.ts'
import { sentenceCase } from '../../core/format/words.ts'

/** The signed-in user's details for the frame, and whether it links to the settings pages. */
export function useAccount() {
  const { user } = useAuth()
  const mayOpenProfile = useRoutePermission(user, '/profile-settings') !== 'none'
  const mayOpenSettings = useRoutePermission(user, '/settings') !== 'none'
  return {
    name: user?.name ?? '',
    // The service returns roles in lower case.
    title: sentenceCase(user?.title ?? ''),
    initials: user?.initials || initialsOf(user?.name ?? '', 2),
    contact: user ? contactLine(user) : '',
    mayOpenProfile,
    mayOpenSettings: mayOpenProfile || mayOpenSettings,
  }
}

function contactLine({ phone, email }: AuthUser) {
  return phone?.trim() || visibleEmail(email) || 'Admin user'
}
