import { type AnyRouter, useMatches } from '@tanstack/react-router'
import { useSyncExternalStore } from 'react'
import { createStore } from '../../core/store.ts'

/** Until then nothing says that another page is on its way: most are there, and would have to draw it away again. */
export const QUICK_CHANGE_MS = 150

const busy = createStore(false)

/** Tells `useRouterBusy` of the router's work. */
export function followRouterWork(router: AnyRouter) {
  let timer: ReturnType<typeof setTimeout>
  router.subscribe('onBeforeLoad', () => {
    clearTimeout(timer)
    timer = setTimeout(() => busy.set(true), QUICK_CHANGE_MS)
  })
  router.subscribe('onResolved', () => {
    clearTimeout(timer)
    busy.set(false)
  })
}

/** Whether another page keeps the user waiting. Components that it does not concern are not drawn anew. */
export const useRouterBusy = (concerned = true) => useSyncExternalStore(busy.subscribe, () => concerned && busy.get())

/**
 * The path of the page on screen. The router's location already names the next page while that one still loads.
 * Empty for a mistyped address: that page is closed to nobody, while the router calls it "/" like Home.
 */
export function useShownPath() {
  return useMatches({
    select: (matches) => (matches.length > 1 ? withoutTrailingSlash(matches.at(-1)!.pathname) : ''),
  })
}

function withoutTrailingSlash(path: string) {
  return path.length > 1 && path.endsWith('/') ? path.slice(0, -1) : path
}
