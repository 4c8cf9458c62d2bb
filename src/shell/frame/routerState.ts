import { useMatches, useRouterState } from '@tanstack/react-router'

/** Whether another page is on its way. Components that it does not concern are not drawn anew. */
export function useRouterBusy(concerned = true) {
  return useRouterState({ select: (state) => concerned && state.isLoading })
}

/**
 * The path of the page on screen. The router's location already names the next page while that one still loads.
 */
export function useShownPath() {
  return useMatches({ select: (matches) => withoutTrailingSlash(matches.at(-1)?.pathname ?? '/') })
}

function withoutTrailingSlash(path: string) {
  return path.length > 1 && path.endsWith('/') ? path.slice(0, -1) : path
}
