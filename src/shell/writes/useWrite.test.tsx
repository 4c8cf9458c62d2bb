import { QueryClientProvider } from '@tanstack/react-query'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { ApiClientError } from '../../core/api/error.ts'
import { writeActiveInstituteId } from '../../core/institute/activeInstitute.ts'
import { InstituteContextProvider } from '../../core/institute/InstituteContext.tsx'
import { createAdminQueryClient } from '../../core/query/client.ts'
import { ToastProvider } from '../toast/ToastProvider.tsx'
import { useWrite } from './useWrite.ts'
import { WriteGuardProvider } from './writeGuard.tsx'

const INSTITUTE = '9f1c7a52-5a3e-4d0b-8a11-2b7c6d5e4f30'
const close = vi.fn()
const answered = vi.fn()

function HoldButton({ send, refreshAfterFailure }: { send: () => Promise<string>; refreshAfterFailure: boolean }) {
  const { write } = useWrite('fees')
  const outcome = { done: (name: string) => `${name} held`, failed: 'Not held', close, refreshAfterFailure }
  return (
    <button type="button" onClick={() => void write(send, outcome).then(answered)}>
      Hold
    </button>
  )
}

beforeEach(() => writeActiveInstituteId(INSTITUTE))
afterEach(() => {
  localStorage.clear()
  vi.clearAllMocks()
})

const queued = new ApiClientError({ status: 0, code: 'QUEUED_OFFLINE', message: 'Saved offline' })

const late = new ApiClientError({ status: 409, code: 'CONFLICT', message: 'Already held' })

let answer: () => void
/** Holds the response back until both clicks are done, however slow the machine is. */
const pause = () =>
  new Promise<void>((resolve) => {
    answer = resolve
  })

test.each([
  ['is made', () => pause().then(() => 'Asha'), 'Asha held', [['Asha']], true, 1],
  ['waits for the network', () => pause().then(() => Promise.reject(queued)), 'Saved offline', [[null]], true, 1],
  ['fails without a reason', () => pause().then(() => Promise.reject(new Error())), 'Not held', [], false, 0],
  ['comes after that of a colleague', () => pause().then(() => Promise.reject(late)), 'Already held', [], false, 1],
  ['fails at its second step', () => pause().then(() => Promise.reject(new Error())), 'Not held', [], false, 1, true],
])('a change that %s', async (_, send, told, closed, isSaved, refreshes, refreshAfterFailure = false) => {
  const sent = vi.fn(send)
  const cache = createAdminQueryClient()
  const refresh = vi.spyOn(cache, 'invalidateQueries')
  await openOffice(sent, null, cache, refreshAfterFailure)
  await page.getByRole('button', { name: 'Hold' }).dblClick()
  answer()
  await expect.element(page.getByText(told).first()).toBeVisible()
  await expect.poll(() => answered).toHaveBeenCalledWith(isSaved)
  expect(close.mock.calls).toEqual(closed)
  expect(refresh).toHaveBeenCalledTimes(refreshes)
  expect(sent).toHaveBeenCalledTimes(1)
})

test('a second attempt removes the failure of the first', async () => {
  const send = vi.fn(pause).mockRejectedValueOnce(new Error())
  await openOffice(() => send().then(() => 'Asha'), null)
  await page.getByRole('button', { name: 'Hold' }).click()
  await expect.element(page.getByText('Not held')).toBeVisible()
  await page.getByRole('button', { name: 'Hold' }).click()
  await expect.element(page.getByText('Not held')).not.toBeInTheDocument()
  answer()
  await expect.element(page.getByText('Asha held')).toBeVisible()
})

test('a user who may only read sees the reason, and nothing is sent', async () => {
  const send = vi.fn()
  await openOffice(send, 'View only')
  await page.getByRole('button', { name: 'Hold' }).click()
  await expect.element(page.getByText('View only')).toBeVisible()
  expect(send).not.toHaveBeenCalled()
})

const openOffice = (
  send: () => Promise<string>,
  refusal: string | null,
  cache = createAdminQueryClient(),
  refreshAfterFailure = false,
) =>
  render(
    <QueryClientProvider client={cache}>
      <InstituteContextProvider>
        <ToastProvider>
          <WriteGuardProvider refusal={refusal}>
            <HoldButton send={send} refreshAfterFailure={refreshAfterFailure} />
          </WriteGuardProvider>
        </ToastProvider>
      </InstituteContextProvider>
    </QueryClientProvider>,
  )
