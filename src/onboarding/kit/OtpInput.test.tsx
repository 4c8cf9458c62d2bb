import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { OtpInput } from './OtpInput.tsx'

async function openBoxes(start = '') {
  const onComplete = vi.fn()
  function Boxes() {
    const [code, setCode] = useState(start)
    return <OtpInput value={code} onChange={setCode} onComplete={onComplete} />
  }
  const screen = await render(<Boxes />)
  const box = (number: number) => screen.getByLabelText(`OTP digit ${number} of 6`)
  const typed = () => [1, 2, 3, 4, 5, 6].map((number) => (box(number).element() as HTMLInputElement).value).join('')
  return { onComplete, box, typed }
}

test('a pasted code fills the row, blanks and surplus digits dropped, and completes once', async () => {
  const { onComplete, box, typed } = await openBoxes('12')
  const clipboardData = new DataTransfer()
  clipboardData.setData('text', '98 76 54 321')
  box(3)
    .element()
    .dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
  await expect.poll(typed).toBe('987654')
  expect(onComplete.mock.calls).toEqual([['987654']])
})

test('the row never has gaps', async () => {
  const { box, typed } = await openBoxes('12')
  await userEvent.click(box(5))
  await userEvent.keyboard('3')
  await expect.poll(typed).toBe('123')
  await userEvent.click(box(4))
  await userEvent.keyboard('{Backspace}')
  await expect.poll(typed).toBe('12')
  await expect.element(box(3)).toHaveFocus()
  await userEvent.click(box(1))
  await userEvent.keyboard('{Backspace}')
  await expect.poll(typed).toBe('2')
  // Clear the box without a key event, like phone keyboards that do not report which key was pressed.
  await userEvent.clear(box(1))
  await expect.poll(typed).toBe('')
})

test('a device may put the whole code into the first box', async () => {
  const { onComplete, box, typed } = await openBoxes()
  await userEvent.fill(box(1), '246810')
  await expect.poll(typed).toBe('246810')
  expect(onComplete).toHaveBeenCalledExactlyOnceWith('246810')
})
