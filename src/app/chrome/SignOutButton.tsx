import { LogOut } from 'lucide-react'
import { useState } from 'react'
import { useSignOut } from '../../core/auth/useSignOut.ts'
import { counted } from '../../core/format/counted.ts'
import { ConfirmDialog } from '../../shell/kit/panels/ConfirmDialog.tsx'
import { useOfflineSnapshot } from '../../shell/offline/OfflineSyncProvider.tsx'

/** Asks first while changes wait: nobody else sends them, and no other device has them. */
export function SignOutButton() {
  const signOut = useSignOut()
  const waiting = useOfflineSnapshot('admin').items.length
  const [asks, setAsks] = useState(false)
  return (
    <>
      <button
        type="button"
        className="tv-menu-row tv-menu-row--danger"
        onClick={() => (waiting > 0 ? setAsks(true) : void signOut())}
      >
        <LogOut aria-hidden />
        Sign out
      </button>
      {asks && (
        <ConfirmDialog
          title={`Sign out with ${counted(waiting, 'change')} not sent yet?`}
          confirmLabel="Sign out"
          cancelLabel="Stay signed in"
          onConfirm={() => void signOut()}
          onClose={() => setAsks(false)}
        >
          {waiting === 1 ? 'It waits' : 'They wait'} on this device until you sign in here again.
        </ConfirmDialog>
      )}
    </>
  )
}
