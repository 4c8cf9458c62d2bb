import { LogOut } from 'lucide-react'
import { useState, useSyncExternalStore } from 'react'
import { useSignOut } from '../../core/auth/useSignOut.ts'
import { counted } from '../../core/format/counted.ts'
import { unsavedForms } from '../../shell/form/unsaved.ts'
import { ConfirmDialog } from '../../shell/kit/panels/ConfirmDialog.tsx'
import { useOfflineSnapshot } from '../../shell/offline/OfflineSyncProvider.tsx'
import { toasts } from '../../shell/toast/toasts.ts'

/**
 * Asks for confirmation if a form has unsaved input, or if changes wait to be sent. Waiting changes exist only on this
 * device, and only this user can send them.
 */
export function SignOutButton() {
  const endSession = useSignOut()
  const signOut = () => {
    // The next user must not read the messages on screen. Later ones still tell what became of a change being sent.
    toasts.set([])
    void endSession()
  }
  const waiting = useOfflineSnapshot('admin').items.length
  const [asks, setAsks] = useState(false)
  const isTyping = useSyncExternalStore(unsavedForms.subscribe, unsavedForms.get) > 0
  return (
    <>
      <button
        type="button"
        className="tv-menu-row tv-menu-row--danger"
        onClick={() => (waiting > 0 || isTyping ? setAsks(true) : signOut())}
      >
        <LogOut aria-hidden />
        Sign out
      </button>
      {asks && (
        <ConfirmDialog
          danger={isTyping}
          title={waiting > 0 ? `Sign out with ${counted(waiting, 'unsent change')}?` : 'Sign out without saving?'}
          confirmLabel="Sign out"
          cancelLabel="Stay signed in"
          onConfirm={signOut}
          onClose={() => setAsks(false)}
        >
          {waiting > 0 && (
            <p>{waiting === 1 ? 'It stays' : 'They stay'} on this device until you sign in here again.</p>
          )}
          {isTyping && <p>Your changes on this page have not been saved and may be lost.</p>}
        </ConfirmDialog>
      )}
    </>
  )
}
