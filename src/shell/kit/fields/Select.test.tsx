import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Select } from './Select.tsx'

/** Fake time of key presses, because a slow machine may take longer between two letters than a person. */
let now = 1
beforeEach(() => {
  vi.spyOn(Event.prototype, 'timeStamp', 'get').mockImplementation(() => now)
})
afterEach(() => void vi.restoreAllMocks())

const classes = Array.from({ length: 20 }, (_, grade) => <option key={grade}>Class {grade + 1}</option>)

test('near the lower edge of the window the list opens above its field', async () => {
  await page.viewport(800, 600)
  await render(
    <div style={{ position: 'fixed', bottom: 40, left: 100, width: 200 }}>
      <Select aria-label="Class">{classes}</Select>
    </div>,
  )
  const trigger = page.getByRole('button', { name: 'Class' })
  await trigger.click()
  const list = page.getByRole('listbox').element().getBoundingClientRect()
  expect(list.bottom).toBe(trigger.element().getBoundingClientRect().top - 4)
  expect(list.height).toBe(280)
})

test.each(['{ArrowDown}', '{Enter}', ' '])(
  'the keyboard alone opens the list with "%s", chooses an option and stays on the field',
  async (key) => {
    const onChange = vi.fn()
    await render(
      <Select aria-label="Class" name="class" defaultValue="Class 2" onChange={(event) => onChange(event.target)}>
        {classes}
      </Select>,
    )
    await userEvent.keyboard(`{Tab}${key}{ArrowDown}{Enter}`)
    expect(onChange).toHaveBeenCalledWith({ value: 'Class 3', name: 'class' })
    await expect.element(page.getByRole('button', { name: 'Class' })).toHaveFocus()
    await expect.element(page.getByRole('listbox')).not.toBeInTheDocument()
  },
)

test('typing finds an option, and the same letter again the next one', async () => {
  await render(
    <Select aria-label="Person" defaultValue="">
      {['Asha Rao', 'Meera Iyer', 'Mira Sen', 'Mira Shah', 'Zoya Ali'].map((name) => (
        <option key={name}>{name}</option>
      ))}
    </Select>,
  )
  await userEvent.keyboard('{Tab}m')
  await expect.element(page.getByRole('option', { name: 'Meera Iyer' })).toHaveFocus()
  await userEvent.keyboard('m')
  await expect.element(page.getByRole('option', { name: 'Mira Sen' })).toHaveFocus()
  now += 750
  await userEvent.keyboard('mira sh{Enter}')
  await expect.element(page.getByRole('button', { name: 'Person: Mira Shah' })).toHaveFocus()
})

test.each([
  ['{Tab}', 'Section'],
  ['{Shift>}{Tab}{/Shift}', 'Name'],
])('letters and %s choose a class and lead to the field beside it', async (leave, neighbour) => {
  await render(
    <>
      <input aria-label="Name" />
      <Select aria-label="Class" defaultValue="Class 2">
        {classes}
      </Select>
      <input aria-label="Section" />
    </>,
  )
  await userEvent.keyboard(`{Tab}{Tab}class 7${leave}`)
  await expect.element(page.getByRole('textbox', { name: neighbour })).toHaveFocus()
  await expect.element(page.getByRole('button', { name: 'Class: Class 7' })).toBeVisible()
  await expect.element(page.getByRole('listbox')).not.toBeInTheDocument()
})

test('reads options as a native select would', async () => {
  await render(
    <Select aria-label="Class" value="none">
      {/* oxlint-disable-next-line jsx-a11y/control-has-associated-label -- the label is its text */}
      <option value="none" label="None" />
      <optgroup label="Middle" disabled>
        <option>7-A</option>
      </optgroup>
      {['8-A', '8-B'].map((name) => (
        <option key={name}>{name}</option>
      ))}
    </Select>,
  )
  await page.getByRole('button', { name: 'Class' }).click()
  const options = page.getByRole('option')
  expect(options.elements().map((option) => option.textContent)).toEqual(['None', '7-A', '8-A', '8-B'])
  await expect.element(options.first()).toHaveAttribute('aria-selected', 'true')
  await expect.element(options.nth(1)).toBeDisabled()
})
