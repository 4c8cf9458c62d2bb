import { type FormEvent, useState } from 'react'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Field } from './Field.tsx'
import { NumberField } from './NumberField.tsx'

const save = vi.fn()

function Marks({ max }: { max?: number }) {
  const [marks, setMarks] = useState<number | null>(70)
  return (
    <form
      style={{ blockSize: '3000px' }}
      onSubmit={(event: FormEvent) => {
        event.preventDefault()
        save(marks)
      }}
    >
      <Field label="Marks">
        <NumberField value={marks} max={max} decimals={1} onChange={({ target }) => setMarks(target.value)} />
      </Field>
      <button type="submit">Save</button>
    </form>
  )
}

const marks = page.getByLabelText('Marks')

test('neither the wheel nor the arrow keys change what was typed', async () => {
  await render(<Marks />)
  await marks.fill('85')
  await userEvent.wheel(marks, { delta: { y: 100 }, times: 3 })
  await userEvent.keyboard('{ArrowUp}{ArrowDown}{ArrowDown}{PageDown}')
  await expect.element(marks).toHaveValue('85')
  await page.getByRole('button', { name: 'Save' }).click()
  expect(save).toHaveBeenLastCalledWith(85)
})

test('a click into a field keeps its text selected for typing, and the next one places the caret', async () => {
  await render(<Marks />)
  const clickAndType = async (text: string) => {
    await marks.click()
    await userEvent.keyboard(text)
  }
  // Firefox selects only a part if the mouse moves during the click.
  const selectPart = () => (marks.element() as HTMLInputElement).setSelectionRange(0, 1)
  document.addEventListener('mouseup', selectPart, { capture: true, once: true })
  // Safari places the caret when the mouse is released, unless the page prevents it.
  const onRelease = vi.fn(({ defaultPrevented }: MouseEvent) => defaultPrevented)
  document.addEventListener('mouseup', onRelease, { once: true })
  await clickAndType('0')
  expect(onRelease).toHaveReturnedWith(true)
  await expect.element(marks).toHaveValue('0')
  await clickAndType('2000')
  await expect.element(marks).toHaveValue('2000')
  // Figures are aligned at the right, so the middle of the field is before them.
  await clickAndType('5')
  await expect.element(marks).toHaveValue('52000')
  await userEvent.keyboard('{Tab}')
  await clickAndType('7')
  await expect.element(marks).toHaveValue('7')
})

test('pasted amounts are read, and an empty field is null, not zero', async () => {
  await render(<Marks />)
  await marks.fill('₹ 1,25,000.50')
  await userEvent.keyboard('{Enter}')
  expect(save).toHaveBeenLastCalledWith(125_000.5)
  await userEvent.keyboard('{Tab}')
  await expect.element(marks).toHaveValue('1,25,000.5')
  await marks.fill('')
  await userEvent.keyboard('{Enter}')
  expect(save).toHaveBeenLastCalledWith(null)
})

test('a number beyond the limit stays in the field, says why and stops the form', async () => {
  save.mockClear()
  await render(<Marks max={100} />)
  await marks.fill('850')
  await userEvent.keyboard('{Tab}{Enter}')
  await expect.element(marks).toHaveValue('850')
  await expect.element(marks).toHaveAttribute('aria-invalid', 'true')
  expect(marks.element()).toHaveProperty('validationMessage', 'Enter 100 or less')
  expect(save).not.toHaveBeenCalled()
})

test('a form that starts again also empties the focused field', async () => {
  function Payment() {
    const [amount, setAmount] = useState<number | null>(null)
    return (
      <form
        onSubmit={(event) => {
          event.preventDefault()
          setAmount(null)
        }}
      >
        <NumberField aria-label="Amount" value={amount} onChange={({ target }) => setAmount(target.value)} />
      </form>
    )
  }
  await render(<Payment />)
  const amount = page.getByLabelText('Amount')
  await amount.fill('500')
  await userEvent.keyboard('{Enter}')
  await expect.element(amount).toHaveValue('')
  await userEvent.keyboard('70')
  await expect.element(amount).toHaveValue('70')
})
