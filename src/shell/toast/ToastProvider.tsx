import { type ReactNode, useState, useSyncExternalStore } from 'react'
import { createPortal } from 'react-dom'
import { pageUserId } from '../../core/auth/pageUser.ts'
import { openDialogs } from '../appearance/layers.ts'
import { AlertSlot } from './alertSlot.ts'
import { ToastCard } from './ToastCard.tsx'
import { toasts } from './toasts.ts'
import { classifyToastTone } from './tone.ts'
import { type ShowToast, ToastContext } from './useToast.ts'

let lastId = 0

/**
 * Shows the toasts above everything else. Waits for the next frame, because in the middle of a render the browser would
 * have to lay out the half-done page.
 */
const putOnTop = (region: HTMLElement | null) =>
  void requestAnimationFrame(() => region?.isConnected && region.togglePopover?.(true))

const dismiss = (id: number) => toasts.set(toasts.get().filter((toast) => toast.id !== id))

const show: ShowToast = (message, tone = classifyToastTone(message), link) => {
  const id = ++lastId
  // Replaces a toast with the same message, so that saving several things in a row does not fill the screen with copies.
  toasts.set([
    ...toasts.get().filter((toast) => toast.message !== message),
    { id, userId: pageUserId(), message, tone, link },
  ])
  onceVisible(() => setTimeout(() => dismiss(id), link ? 8000 : tone === 'error' ? 5200 : 3800))
  return () => dismiss(id)
}

/** Runs `act` as soon as the user can see the page, which may be in a window behind others. */
function onceVisible(act: () => void) {
  if (document.visibilityState === 'visible') act()
  else document.addEventListener('visibilitychange', act, { once: true })
}

export function ToastProvider({ children }: { children: ReactNode }) {
  const all = useSyncExternalStore(toasts.subscribe, toasts.get)
  // Messages of the last user may still be there when the next one has signed in.
  const readerId = pageUserId()
  const shown = all.filter(({ userId }) => readerId === null || userId === readerId)
  const [alertSlot, setAlertSlot] = useState<HTMLElement | null>(null)
  const dialogs = useSyncExternalStore(openDialogs.subscribe, openDialogs.get)

  return (
    <ToastContext value={show}>
      <AlertSlot value={alertSlot}>{children}</AlertSlot>
      {/*
       * An open dialog makes the rest of the page inert, also for screen readers. So the page and each dialog have
       * their own live region. It exists before any message, because only additions are read aloud. The topmost region
       * shows the messages.
       */}
      {[document.body, ...dialogs].map((layer, place) =>
        createPortal(
          <div ref={putOnTop} popover="manual" className="tv-toasts" aria-live="polite" aria-relevant="additions">
            {place === dialogs.length && (
              <>
                {shown.map((toast) => (
                  <ToastCard key={toast.id} toast={toast} onDismiss={dismiss} />
                ))}
                <div ref={setAlertSlot} className="tv-toasts__alerts" />
              </>
            )}
          </div>,
          layer,
          String(place),
        ),
      )}
    </ToastContext>
  )
}
