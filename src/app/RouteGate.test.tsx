import {
  createMemoryHistory,
  createRootRoute,
  createRoute,
  createRouter,
  Outlet,
  RouterProvider,
} from '@tanstack/react-router'
import { useSyncExternalStore } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { createStore } from '../core/store.ts'
import { LeaveWarning } from '../shell/form/LeaveWarning.tsx'
import { RouteGate } from './RouteGate.tsx'

test('a form with unsaved changes does not keep the page when the user is signed out in another tab', async () => {
  const signedIn = createStore(true)
  function Pages() {
    const isSignedIn = useSyncExternalStore(signedIn.subscribe, signedIn.get)
    if (!isSignedIn)
      return (
        <RouteGate key="visitor" path="/parents" target="/welcome">
          {null}
        </RouteGate>
      )
    return (
      <RouteGate path="/parents" target={null}>
        <Outlet />
      </RouteGate>
    )
  }
  const root = createRootRoute({ component: Pages })
  const parents = createRoute({ getParentRoute: () => root, path: '/parents', component: () => <LeaveWarning /> })
  const welcome = createRoute({ getParentRoute: () => root, path: '/welcome', component: () => 'Welcome' })
  const router = createRouter({
    routeTree: root.addChildren([parents, welcome]),
    history: createMemoryHistory({ initialEntries: ['/parents'] }),
  })
  const screen = await render(<RouterProvider router={router as never} />)
  await expect.poll(() => router.state.status).toBe('idle')

  signedIn.set(false)
  await expect.element(screen.getByText('Welcome')).toBeVisible()
})
