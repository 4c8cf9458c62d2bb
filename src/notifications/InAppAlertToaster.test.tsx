import {
  createMemoryHistory,
  createRootRoute,
  createRoute,
  createRouter,
  Outlet,
  RouterContextProvider,
} from '@tanstack/react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { dispatchInAppAlert } from '../core/push/inAppAlerts.ts'
import { ToastProvider } from '../shell/toast/ToastProvider.tsx'
import { InAppAlertToaster } from './InAppAlertToaster.tsx'

async function openPage() {
  const root = createRootRoute({ component: Outlet })
  const home = createRoute({ getParentRoute: () => root, path: '/' })
  const fees = createRoute({ getParentRoute: () => root, path: '/fees' })
  const router = createRouter({ routeTree: root.addChildren([home, fees]), history: createMemoryHistory() })
  const screen = await render(
    <RouterContextProvider router={router}>
      <ToastProvider>
        <InAppAlertToaster />
      </ToastProvider>
    </RouterContextProvider>,
  )
  return { screen, router }
}

test('an alert opens its whole link, search and hash included', async () => {
  const { screen, router } = await openPage()
  dispatchInAppAlert({
    title: 'Fees due',
    body: '12 families have not paid',
    href: '/fees?view=overview#top',
    variant: 'notification',
    severity: 'mandatory',
  })
  await screen.getByRole('button', { name: 'Open' }).click()
  await expect.poll(() => router.state.location.pathname).toBe('/fees')
  expect(router.state.location.search).toEqual({ view: 'overview' })
  expect(router.state.location.hash).toBe('top')
  await expect.element(screen.getByText('Fees due')).not.toBeInTheDocument()
})

test('an alert from outside cannot lead out of the application', async () => {
  const { screen } = await openPage()
  dispatchInAppAlert({ title: ' ', body: '', href: '//evil.example', variant: 'alert', severity: 'emergency' })
  await expect.element(screen.getByRole('alert')).toHaveTextContent('Important alert')
  expect(screen.getByRole('button', { name: 'Open' }).query()).toBeNull()
})
