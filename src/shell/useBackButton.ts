import { useRouter } from '@tanstack/react-router'
import { useEffect } from 'react'
import { closeTopLayer } from './layers.ts'

/** The browser's way back closes an open dialog or menu first, as on a phone, and does not take the page from under it. */
export function useBackButton() {
  const { history } = useRouter()
  useEffect(
    () =>
      history.block({
        enableBeforeUnload: false,
        blockerFn: ({ action }) => action === 'BACK' && closeTopLayer(),
      }),
    [history],
  )
}
