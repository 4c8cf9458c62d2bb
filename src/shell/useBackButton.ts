import { useRouter } from '@tanstack/react-router'
import { useEffect } from 'react'
import { dispatchEscapeKey, hasOpenOverlay } from './overlays.ts'

/** The browser's way back closes an open dialog or menu first, as on a phone, and does not take the page from under it. */
export function useBackButton() {
  const { history } = useRouter()
  useEffect(
    () =>
      history.block({
        enableBeforeUnload: false,
        blockerFn({ action }) {
          const closes = action === 'BACK' && hasOpenOverlay()
          if (closes) dispatchEscapeKey()
          return closes
        },
      }),
    [history],
  )
}
