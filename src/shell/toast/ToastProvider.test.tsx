import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { changeAuthState } from '../../core/auth/authStore.ts'
import type { AuthUser } from '../../core/auth/session.ts'
import { Modal } from '../kit/panels/Modal.tsx'
import { ToastProvider } from './ToastProvider.tsx'
import { useToast } from './useToast.ts'

function Form() {
  const toast = useToast()
  const [isOpen, setIsOpen] = useState(true)
  const save = () => {
    toast('Student saved')
    setIsOpen(false)
  }
  return (
    <>
      <button type="button" onClick={() => setIsOpen(true)}>
        Next student
      </button>
      <Modal open={isOpen} onClose={() => setIsOpen(false)} title="Add student">
        <button type="button" onClick={save}>
          Save
        </button>
      </Modal>
    </>
  )
}

test('a message is read aloud once, although the dialogs around it close and open', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await render(
    <ToastProvider>
      <Form />
    </ToastProvider>,
  )
  const message = page.getByText('Student saved')
  const isRead = () => message.element().closest('[role="status"]') !== null
  await page.getByRole('button', { name: 'Save' }).click()
  // The dialog has closed at once, before anything could be read there.
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  expect(isRead()).toBe(true)

  vi.advanceTimersByTime(1000)
  await page.getByRole('button', { name: 'Next student' }).click()
  await expect.element(page.getByRole('dialog').getByText('Student saved')).toBeVisible()
  expect(isRead()).toBe(false)
  vi.useRealTimers()
})

test('a message outlasts the session of its user, but the next user does not see it', async () => {
  const signIn = (id: string | null) => changeAuthState({ user: id === null ? null : ({ id } as AuthUser) })
  signIn('vidya')
  const office = await render(
    <ToastProvider>
      <Form />
    </ToastProvider>,
  )
  await page.getByRole('button', { name: 'Save' }).click()
  await office.unmount()
  for (const [id, count] of [
    [null, 1],
    ['kavita', 0],
  ] as const) {
    signIn(id)
    const next = await render(<ToastProvider>Welcome</ToastProvider>)
    await expect.element(page.getByText('Welcome')).toBeVisible()
    expect(page.getByText('Student saved').elements()).toHaveLength(count)
    await next.unmount()
  }
  signIn(null)
})
