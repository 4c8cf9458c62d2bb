import { Download } from 'lucide-react'
import { useState } from 'react'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Button, type ButtonSize } from './Button.tsx'
import { ConfirmDialog } from './panels/ConfirmDialog.tsx'

test.each<[ButtonSize, string]>([
  ['sm', 'text'],
  ['md', 'text'],
  ['lg', 'text'],
  ['md', 'icon'],
])('a button of size %s with %s is as wide while it loads', async (size, content) => {
  await page.viewport(1000, 700)
  const button = (loading: boolean) => (
    <Button size={size} loading={loading}>
      {content === 'icon' && <Download aria-hidden />} Export
    </Button>
  )
  await render(
    <>
      {button(false)} {button(true)}
    </>,
  )
  const [resting, loading] = page
    .getByRole('button')
    .elements()
    .map((element) => element.getBoundingClientRect().width)
  expect(loading).toBeCloseTo(resting!, 1)
})

test('a button that its own click disables keeps the focus until the user moves on', async () => {
  function Publish() {
    const [times, setTimes] = useState(0)
    return (
      <>
        <Button disabled={times > 0} onClick={() => setTimes(times + 1)}>
          Publish
        </Button>
        <Button>Next event</Button>
        Published {times} times
      </>
    )
  }
  await render(<Publish />)
  const publish = page.getByRole('button', { name: 'Publish' })
  await userEvent.keyboard('{Tab}{Enter}')
  await expect.element(publish).toHaveAttribute('aria-disabled', 'true')
  await expect.element(publish).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByText('Published 1 times')).toBeVisible()
  await userEvent.keyboard('{Tab}')
  await expect.element(page.getByRole('button', { name: 'Next event' })).toHaveFocus()
  await expect.element(publish).toBeDisabled()
})

test('a button keeps the focus that its dialog gives back, although nothing is left to delete', async () => {
  function DeleteAll() {
    const [count, setCount] = useState(3)
    const [isAsking, setIsAsking] = useState(false)
    const remove = () => {
      setIsAsking(false)
      // The list is loaded again once the dialog has closed.
      setTimeout(() => setCount(0))
    }
    return (
      <>
        <Button disabled={count === 0} onClick={() => setIsAsking(true)}>
          Delete all
        </Button>
        {isAsking && (
          <ConfirmDialog title="Sure?" confirmLabel="Yes" onConfirm={remove} onClose={() => setIsAsking(false)} />
        )}
      </>
    )
  }
  await render(<DeleteAll />)
  const deleteAll = page.getByRole('button', { name: 'Delete all' })
  await userEvent.keyboard('{Tab}{Enter}')
  await page.getByRole('button', { name: 'Yes' }).click()
  await expect.element(deleteAll).toHaveAttribute('aria-disabled', 'true')
  await expect.element(deleteAll).toHaveFocus()
})
