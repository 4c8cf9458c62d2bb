import {
  createMemoryHistory,
  createRootRoute,
  createRoute,
  createRouter,
  Outlet,
  type RouteComponent,
  RouterProvider,
} from '@tanstack/react-router'
import { useState, useSyncExternalStore } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { createStore } from '../core/store.ts'
import { LeaveWarning } from '../shell/form/LeaveWarning.tsx'
import { RouteGate } from './RouteGate.tsx'

/** Opens /parents in a frame that redirects from there to `target`, a page that shows its own path. */
async function openParents(frame: RouteComponent, parentsPage: RouteComponent, target: string) {
  const root = createRootRoute({ component: frame })
  const parents = createRoute({ getParentRoute: () => root, path: '/parents', component: parentsPage })
  const other = createRoute({ getParentRoute: () => root, path: target, component: () => `This is ${target}` })
  const router = createRouter({
    routeTree: root.addChildren([parents, other]),
    history: createMemoryHistory({ initialEntries: ['/parents'] }),
  })
  const screen = await render(<RouterProvider router={router as never} />)
  await expect.poll(() => router.state.status).toBe('idle')
  return screen
}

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
  const screen = await openParents(Pages, () => <LeaveWarning />, '/welcome')

  signedIn.set(false)
  await expect.element(screen.getByText('This is /welcome')).toBeVisible()
})

test('a user who stays on a closed page to finish a form is redirected once the form is gone', async () => {
  const closed = createStore(false)
  function Pages() {
    const target = useSyncExternalStore(closed.subscribe, closed.get) ? '/' : null
    return (
      <RouteGate path="/parents" target={target}>
        <Outlet />
      </RouteGate>
    )
  }
  function Parents() {
    const [isEditing, setIsEditing] = useState(true)
    return (
      <>
        <button type="button" onClick={() => setIsEditing(false)}>
          Close form
        </button>
        {isEditing && <LeaveWarning />}
      </>
    )
  }
  const screen = await openParents(Pages, Parents, '/')

  closed.set(true)
  await screen.getByRole('button', { name: 'Stay' }).click()
  await screen.getByRole('button', { name: 'Close form' }).click()
  await expect.element(screen.getByText('This is /')).toBeVisible()
})
