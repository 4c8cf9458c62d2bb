import { useState } from 'react'
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { BellScheduleEditor } from './BellScheduleEditor.tsx'
import { defaultBellSchedule } from './bellSchedule.ts'

function Editor() {
  const [schedule, setSchedule] = useState(defaultBellSchedule)
  return <BellScheduleEditor value={schedule} onChange={setSchedule} />
}

beforeEach(() => void render(<Editor />))

const preview = page.getByRole('region', { name: 'Preview' })
const row = (name: string) =>
  page.getByRole('region', { name: 'Bell schedule' }).getByRole('listitem', { name, exact: true })
const press = (name: string) => page.getByRole('button', { name, exact: true }).click()

async function choose(field: string, option: string) {
  await page.getByRole('button', { name: field }).click()
  await page.getByRole('option', { name: option, exact: true }).click()
}

test('changing the timings regenerates the day; manual edits stay until then', async () => {
  const includesLunch = page.getByRole('checkbox', { name: 'Include lunch' })
  await row('Lunch').getByLabelText('Label').fill('Recess')
  await expect.element(includesLunch).not.toBeChecked()
  await expect.element(preview).toHaveTextContent('Recess 12:00–12:45')
  await includesLunch.click()
  await expect.element(preview).toHaveTextContent('Lunch 12:00–12:45')

  await choose('Periods per day', '5 periods')
  await expect.element(preview).toHaveTextContent('6 days · 30 periods/week')
  await expect.element(row('P6')).not.toBeInTheDocument()
})

test('a break is moved to its place by keyboard, and the day says what does not fit', async () => {
  await press('Morning break')
  const up = row('Morning Break').getByRole('button', { name: 'Move up' })
  ;(up.element() as HTMLElement).focus()
  await userEvent.keyboard('{Enter}{Enter}')
  await expect.element(up).toHaveFocus()
  await expect.element(page.getByText('P6 overlaps Morning Break.')).toBeVisible()
  await press('Rebuild')
  await expect.element(page.getByText('overlaps')).not.toBeInTheDocument()
})

test('a day off has no periods, and takes the usual number when it is taught again', async () => {
  await choose('Periods on Saturday', '4p')
  await expect
    .element(preview)
    .toHaveTextContent('39 periods/week · from 08:00 · Lunch (Mon, Tue, Wed, Thu, Fri, Sat×4)')
  await press('Saturday')
  await expect.element(preview).toHaveTextContent('5 days · 35 periods/week')
  await press('Saturday')
  await expect.element(preview).toHaveTextContent('6 days · 42 periods/week')
})
