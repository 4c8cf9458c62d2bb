import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { DateField } from './DateField.tsx'
import { Field } from './Field.tsx'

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

test('typed digits become a date, reported with the eighth', async () => {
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

test.each([
  ['an unfinished date', '202403', undefined],
  ['a day that the calendar does not have', '20230230', undefined],
  ['a day before the first allowed one', '20231231', '2024-01-01'],
])('leaving %s brings the old one back', async (_, typed, min) => {
  const report = vi.fn()
  await render(<Birthday report={report} initial="2024-03-05" min={min} />)
  const shown = page.getByRole('textbox').element() as HTMLInputElement
  const before = shown.value
  await userEvent.keyboard(`{Tab}${typed}{Tab}`)
  expect(shown.value).toBe(before)
  expect(report).not.toHaveBeenCalled()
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
