import { createRouter } from '@tanstack/react-router'
import { routeTree } from './routes.tsx'

export const createAdminRouter = () =>
  createRouter({
    routeTree,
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
