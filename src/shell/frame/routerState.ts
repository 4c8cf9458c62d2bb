import { type AnyRouter, useMatches } from '@tanstack/react-router'
import { useSyncExternalStore } from 'react'
import { createStore } from '../../core/store.ts'

/** Most pages load faster than this, so no loading state is shown before. */
export const QUICK_CHANGE_MS = 150

const busy = createStore(false)

/** Updates `useRouterBusy` whenever the router starts or finishes loading a page. */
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

/**
 * Whether the user is waiting for another page. Pass false for `concerned` to avoid re-renders; the result is then
 * always false.
 */
export const useRouterBusy = (concerned = true) => useSyncExternalStore(busy.subscribe, () => concerned && busy.get())

/**
 * The path of the page on screen. The router's location already names the next page while that one still loads. Empty
 * for an unknown URL, which would otherwise be mistaken for Home, because the router reports "/" for both.
 */
export function useShownPath() {
  return useMatches({
    select: (matches) => (matches.length > 1 ? withoutTrailingSlash(matches.at(-1)!.pathname) : ''),
  })
}

function withoutTrailingSlash(path: string) {
  return path.length > 1 && path.endsWith('/') ? path.slice(0, -1) : path
}
