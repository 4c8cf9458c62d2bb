import { createMemoryHistory, createRootRoute, createRouter, RouterContextProvider } from '@tanstack/react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { phone } from '../../core/phoneBridge.ts'
import { Popover } from '../frame/Popover.tsx'
import { Modal } from '../kit/panels/Modal.tsx'
import { ModalPanel } from '../kit/panels/ModalPanel.tsx'
import { NativeShellSetup } from './nativeShell.tsx'

const exitApp = vi.fn(() => Promise.resolve())
let pressBack = () => {}

beforeEach(() => {
  const addListener = (name: string, listener: () => void) => {
    if (name === 'backButton') pressBack = listener
    return Promise.resolve({ remove: () => Promise.resolve() })
  }
  vi.stubGlobal('androidBridge', {})
  vi.spyOn(phone, 'app').mockResolvedValue({ App: { addListener, exitApp } } as never)
  vi.spyOn(phone, 'statusBar').mockRejectedValue(new Error('no status bar'))
})
afterEach(() => {
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
})

test('the back button closes what is open, and leaves the application only when nothing is left', async () => {
  const router = createRouter({ routeTree: createRootRoute(), history: createMemoryHistory() })
  const close = vi.fn()
  const shell = (dialog: boolean) => (
    <RouterContextProvider router={router}>
      <NativeShellSetup />
      <Modal open={dialog} title="Add student" onClose={close}>
        Name
      </Modal>
    </RouterContextProvider>
  )
  const screen = await render(shell(true))
  await expect.element(screen.getByRole('dialog')).toBeVisible()
  pressBack()
  expect(close).toHaveBeenCalledOnce()
  expect(exitApp).not.toHaveBeenCalled()

  window.history.replaceState({ __TSR_index: 0 }, '')
  await screen.rerender(shell(false))
  pressBack()
  expect(exitApp).toHaveBeenCalledOnce()
})

test('the back button closes a menu in the drawer first, then the drawer', async () => {
  const router = createRouter({ routeTree: createRootRoute(), history: createMemoryHistory() })
  const close = vi.fn()
  const screen = await render(
    <RouterContextProvider router={router}>
      <NativeShellSetup />
      <ModalPanel aria-label="Navigation menu" className="" onClose={close}>
        <button type="button" popoverTarget="account">
          Vidya Hegde
        </button>
        <Popover id="account" label="Account" className="">
          Sign out
        </Popover>
      </ModalPanel>
    </RouterContextProvider>,
  )
  await screen.getByRole('button', { name: 'Vidya Hegde' }).click()
  await expect.element(screen.getByText('Sign out')).toBeVisible()
  pressBack()
  await expect.element(screen.getByText('Sign out')).not.toBeVisible()
  expect(close).not.toHaveBeenCalled()
  pressBack()
  expect(close).toHaveBeenCalledOnce()
})

test('a phone that reports no inset still keeps the header below its status bar', async () => {
  const router = createRouter({ routeTree: createRootRoute(), history: createMemoryHistory() })
  await render(
    <RouterContextProvider router={router}>
      <NativeShellSetup />
    </RouterContextProvider>,
  )
  const root = document.documentElement.style
  expect(root.getPropertyValue('--safe-area-top-fallback')).toBe('44px')
})
