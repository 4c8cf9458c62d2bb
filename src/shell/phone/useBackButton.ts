import { useRouter } from '@tanstack/react-router'
import { useEffect } from 'react'
import { closeTopLayer } from '../appearance/layers.ts'

/** The browser's back button closes an open dialog or menu first, as on a phone, instead of leaving the page. */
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
