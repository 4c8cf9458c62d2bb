import { type FormEvent, useState } from 'react'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Field } from '../fields/Field.tsx'
import { DateField } from './DateField.tsx'

function Birthday({ report, initial = '', min }: { report: (day: string) => void; initial?: string; min?: string }) {
  const [day, setDay] = useState(initial)
  return (
    <Field label="Date of birth">
      <DateField
        value={day}
        min={min}
        onChange={(event) => {
          setDay(event.target.value)
          report(event.target.value)
        }}
      />
    </Field>
  )
}

const input = page.getByLabelText('Date of birth').first()

test('typed digits become a date, reported after the eighth digit', async () => {
  const report = vi.fn()
  await render(<Birthday report={report} />)
  await input.click()
  await userEvent.keyboard('2024030')
  await expect.element(input).toHaveValue('2024-03-0')
  expect(report).not.toHaveBeenCalled()
  await userEvent.keyboard('5')
  expect(report).toHaveBeenCalledExactlyOnceWith('2024-03-05')
})

test('Tab into the field selects its date, so that typing replaces it', async () => {
  const report = vi.fn()
  await render(<Birthday report={report} initial="2024-03-05" />)
  await userEvent.keyboard('{Tab}20251231')
  expect(report).toHaveBeenLastCalledWith('2025-12-31')
})

test('digits changed in the middle leave the caret in its place', async () => {
  const report = vi.fn()
  await render(<Birthday report={report} initial="2024-03-05" />)
  await userEvent.keyboard('{Tab}{Home}{ArrowRight}{ArrowRight}{ArrowRight}{ArrowRight}{Backspace}6')
  await expect.element(input).toHaveValue('2026-03-05')
  expect(report).toHaveBeenLastCalledWith('2026-03-05')
  await userEvent.keyboard('{Backspace}5')
  expect(report).toHaveBeenLastCalledWith('2025-03-05')
})

test.each(['15/01/2010', '15-1-2010', '15.01.10', '15012010'])('%s is a day', async (typed) => {
  const report = vi.fn()
  await render(<Birthday report={report} initial="2024-03-05" />)
  await userEvent.keyboard(`{Tab}${typed}{Tab}`)
  expect(report).toHaveBeenLastCalledWith('2010-01-15')
  expect(report.mock.calls.flat()).not.toContain('2010-01-01')
  expect(input.element()).toHaveProperty('validationMessage', '')
})

test.each([
  ['an unfinished date', '202403', undefined, 'Enter a date such as 15/01/2010'],
  ['a day that the calendar does not have', '30/02/2023', undefined, 'Enter a date such as 15/01/2010'],
  ['a day before the first allowed one', '31/12/2023', '2024-01-01', /^Enter .*2024.* or a later date$/],
])('%s stays in the field and stops the form, until it is right', async (_, typed, min, message) => {
  const report = vi.fn()
  const save = vi.fn((event: FormEvent) => event.preventDefault())
  await render(
    <form onSubmit={save}>
      <Birthday report={report} initial="2024-03-05" min={min} />
      <button type="submit">Save</button>
    </form>,
  )
  await userEvent.keyboard(`{Tab}${typed}`)
  await expect.element(input).not.toHaveAttribute('aria-invalid', 'true')
  await page.getByRole('button', { name: 'Save' }).click()
  const shown = (input.element() as HTMLInputElement).value.replaceAll('-', '')
  expect(shown).toBe(typed)
  await expect.element(input).toHaveAttribute('aria-invalid', 'true')
  expect((input.element() as HTMLInputElement).validationMessage).toMatch(message)
  expect(report).not.toHaveBeenCalled()
  expect(save).not.toHaveBeenCalled()

  await input.fill('05/01/2024')
  await page.getByRole('button', { name: 'Save' }).click()
  expect(report).toHaveBeenLastCalledWith('2024-01-05')
  expect(save).toHaveBeenCalledOnce()
})

test('a day picked in the calendar is reported and closes it', async () => {
  const report = vi.fn()
  await render(<Birthday report={report} initial="2021-02-10" min="2021-02-05" />)
  await page.getByRole('button', { name: 'Open calendar' }).click()
  await expect.element(page.getByRole('button', { name: '4', exact: true })).toBeDisabled()
  await page.getByRole('button', { name: '28' }).click()
  expect(report).toHaveBeenCalledExactlyOnceWith('2021-02-28')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
})
