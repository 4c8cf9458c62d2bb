import { createRouter } from '@tanstack/react-router'
import { routeTree } from './routes.tsx'

/** People type addresses as they like. Everything that compares paths sees one form: "/Students/" is "/students". */
function plainAddress({ url }: { url: URL }) {
  const [, page = '', ...rest] = url.pathname.replace(/\/+$/, '').split('/')
  url.pathname = ['', page.toLowerCase(), ...rest].join('/')
  return url
}

export const createAdminRouter = () =>
  createRouter({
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

declare module '@tanstack/react-router' {
  interface Register {
    router: ReturnType<typeof createAdminRouter>
  }
}
