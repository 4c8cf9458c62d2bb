import { createRouter } from '@tanstack/react-router'
import { followPageFocus } from '../shell/frame/pageFocus.ts'
import { followRouterWork } from '../shell/frame/routerState.ts'
import { endDoubleClick } from '../shell/kit/panels/doubleClick.ts'
import { routeTree } from './routes.tsx'

/** Brings typed URLs into one form, so that paths can be compared: "/Students/" becomes "/students". */
function plainAddress({ url }: { url: URL }) {
  const [, page = '', ...rest] = url.pathname.replace(/\/+$/, '').split('/')
  url.pathname = ['', page.toLowerCase(), ...rest].join('/')
  return url
}

export function createAdminRouter() {
  const router = createRouter({
    routeTree,
    rewrite: { input: plainAddress },
    // Signed-in pages scroll inside the main area, not in the window.
    scrollRestoration: true,
    scrollToTopSelectors: ['#main-content'],
    defaultPreload: 'intent',
    defaultPreloadDelay: 40,
    defaultPreloadStaleTime: 30_000,
    defaultPendingMs: 500,
    defaultPendingMinMs: 240,
    search: { strict: true },
  })
  // The second click of a double click on a row must not reach the page that opens.
  router.subscribe('onBeforeNavigate', ({ pathChanged }) => pathChanged && endDoubleClick())
  followPageFocus(router)
  followRouterWork(router)
  return router
}

declare module '@tanstack/react-router' {
  interface Register {
    router: ReturnType<typeof createAdminRouter>
  }
}
