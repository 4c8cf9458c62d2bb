import { useState } from 'react'
import { afterEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { topLayer } from '../../appearance/layers.ts'
import { DateField } from '../dates/DateField.tsx'
import { DateTimePicker12h } from '../dates/DateTimePicker12h.tsx'
import { Field } from '../fields/Field.tsx'
import { Select } from '../fields/Select.tsx'
import { TextInput } from '../fields/TextInput.tsx'
import { CascadingFiltersMenu } from '../filters/CascadingFiltersMenu.tsx'
import { RowMenu } from '../lists/RowMenu.tsx'
import { STILL_MS } from '../lists/useMovedRows.ts'
import { Modal } from './Modal.tsx'

function AddStudent({ children }: { children?: React.ReactNode }) {
  const [open, setOpen] = useState(true)
  return (
    <Modal open={open} onClose={() => setOpen(false)} title="Add student" size="sm">
      <Field label="Name">
        <TextInput defaultValue="Aarav Sharma" />
      </Field>
      {children}
    </Modal>
  )
}

const dialog = page.getByRole('dialog', { name: 'Add student' })
const backdrop = () => page.elementLocator(document.querySelector('dialog') ?? document.body)
const corner = { position: { x: 5, y: 5 } }
const noop = () => {}

/** Stops timers, because a slow machine may take longer for a press than the delay under test. */
const stopTimers = () => vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
afterEach(() => void vi.useRealTimers())

test('Escape closes the open list first, then the dialog', async () => {
  await page.viewport(1000, 700)
  await render(
    <AddStudent>
      <Select aria-label="Class">
        <option>8-A</option>
        <option>8-B</option>
      </Select>
    </AddStudent>,
  )
  await page.getByRole('button', { name: 'Class' }).click()
  await expect.element(page.getByRole('listbox')).toBeVisible()
  // Safari also cancels the dialog around the list, unless the page has handled the key.
  const onKeyDown = ({ defaultPrevented }: KeyboardEvent) =>
    defaultPrevented || dialog.element().dispatchEvent(new Event('cancel', { cancelable: true }))
  document.addEventListener('keydown', onKeyDown, { once: true })

  await userEvent.keyboard('{Escape}')
  await expect.element(page.getByRole('listbox')).not.toBeInTheDocument()
  await expect.element(dialog).toBeVisible()

  await userEvent.keyboard('{Escape}')
  await expect.element(dialog).not.toBeInTheDocument()
})

test('Tab never reaches the page behind, and the focus comes back to the button of the first dialog', async () => {
  function Steps() {
    const [step, setStep] = useState(0)
    return (
      <>
        <button type="button" onClick={() => setStep(1)}>
          Open
        </button>
        {[1, 2].map((shown) => (
          <Modal
            key={shown}
            open={step === shown}
            onClose={() => setStep(0)}
            title={`Step ${shown}`}
            footer={
              <button type="button" onClick={() => setStep(2)}>
                Next
              </button>
            }
          />
        ))}
      </>
    )
  }
  await render(<Steps />)
  const focused = () => {
    const element = document.activeElement
    return element === document.body ? "the browser's bar" : (element?.ariaLabel ?? element?.textContent)
  }
  await page.getByRole('button', { name: 'Open' }).click()
  const walked = []
  for (let step = 0; step < 5; step++) {
    await userEvent.keyboard('{Tab}')
    walked.push(focused())
  }
  expect(walked).toEqual(['Close dialog', 'Next', "the browser's bar", 'Close dialog', 'Next'])

  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('dialog', { name: 'Step 2' })).toHaveFocus()
  await userEvent.keyboard('{Escape}')
  expect(focused()).toBe('Open')
})

test('a press on the backdrop closes an open list and leaves the dialog', async () => {
  await page.viewport(1000, 700)
  await render(
    <AddStudent>
      <Select aria-label="Class">
        <option>8-A</option>
      </Select>
    </AddStudent>,
  )
  await page.getByRole('button', { name: 'Class' }).click()
  await backdrop().click(corner)
  await expect.element(page.getByRole('listbox')).not.toBeInTheDocument()
  await expect.element(dialog).toBeVisible()

  await backdrop().click(corner)
  await expect.element(dialog).not.toBeInTheDocument()
})

test('a second press after closing a dialog does not reach the page behind it', async () => {
  await page.viewport(390, 700)
  stopTimers()
  function Save() {
    const [open, setOpen] = useState(true)
    const save = (
      <button type="button" onClick={() => setTimeout(() => setOpen(false), 50)}>
        Save
      </button>
    )
    return (
      <>
        <button type="button" aria-label="Away" style={{ position: 'fixed', inset: 0 }} />
        <Modal open={open} onClose={noop} title="Add student" footer={save} />
      </>
    )
  }
  await render(<Save />)
  const { x, y } = page.getByRole('button', { name: 'Save' }).element().getBoundingClientRect()
  const pressedAt = (top: number) => document.elementFromPoint(x + 9, top)?.ariaLabel
  await page.getByRole('button', { name: 'Save' }).click({ position: { x: 9, y: 9 } })
  vi.advanceTimersByTime(50)
  await expect.element(dialog).not.toBeInTheDocument()
  // React covers the place a moment after it has removed the dialog.
  await expect.poll(() => [pressedAt(y + 9), pressedAt(y - 90)]).toEqual([null, 'Away'])
  vi.advanceTimersByTime(STILL_MS)
  expect(pressedAt(y + 9)).toBe('Away')
})

test('a dialog that replaces another ignores presses for a moment', async () => {
  await page.viewport(390, 700)
  stopTimers()
  const steps = ['Preview', 'Publish']
  function Steps() {
    const [step, setStep] = useState(0)
    const next = (
      <button type="button" onClick={() => setStep(1)}>
        {steps[step]}
      </button>
    )
    return <Modal key={step} open onClose={noop} title="Exam" footer={next} />
  }
  await render(<Steps />)
  const { x, y } = page.getByRole('button', { name: 'Preview' }).element().getBoundingClientRect()
  const pressed = () => document.elementFromPoint(x + 5, y + 5)?.textContent
  expect(pressed()).toBe('Preview')
  await page.getByRole('button', { name: 'Preview' }).click()
  const publish = page.getByRole('button', { name: 'Publish' })
  await expect.element(publish).toBeVisible()
  expect(pressed()).not.toBe('Publish')
  vi.advanceTimersByTime(STILL_MS)
  expect(pressed()).toBe('Publish')
})

test('selecting text in a field and letting go outside keeps the dialog', async () => {
  await page.viewport(1000, 700)
  await render(<AddStudent />)
  await userEvent.dragAndDrop(page.getByLabelText('Name'), backdrop(), { targetPosition: { x: 5, y: 5 } })
  await expect.element(dialog).toBeVisible()

  // Assistive technology clicks without a `pointerdown`.
  document.querySelector('dialog')?.click()
  await expect.element(dialog).not.toBeInTheDocument()
})

test('Escape closes the topmost of two dialogs, and the page scrolls again when none is left', async () => {
  await render(
    <>
      <AddStudent />
      <AddStudent />
    </>,
  )
  const scrolls = () => getComputedStyle(document.body).overflow !== 'hidden'
  for (const left of [1, 0]) {
    expect(scrolls()).toBe(false)
    await userEvent.keyboard('{Escape}')
    await expect.poll(() => dialog.elements()).toHaveLength(left)
  }
  expect(scrolls()).toBe(true)
})

test('on a phone the date-time picker works above the dialog, and Escape leaves the dialog open', async () => {
  await page.viewport(390, 844)
  const onChange = vi.fn()
  await render(
    <AddStudent>
      <DateTimePicker12h value="2026-03-05T14:07" onChange={onChange} />
    </AddStudent>,
  )
  await page.getByRole('button', { name: /2:07 PM/ }).click()
  await page.getByRole('option', { name: '03' }).first().click()
  expect(onChange).toHaveBeenCalledWith('2026-03-05T15:07')

  // Escape closes the list of months first, then the sheet around it.
  const sheet = page.getByRole('dialog', { name: 'Select date and time' })
  await page.getByRole('button', { name: 'Month: March' }).click()
  await userEvent.keyboard('{Escape}')
  await expect.element(page.getByRole('listbox', { name: 'Month' })).not.toBeInTheDocument()
  await expect.element(sheet).toBeVisible()

  await userEvent.keyboard('{Escape}')
  await expect.element(sheet).not.toBeInTheDocument()
  await expect.element(dialog).toBeVisible()
})

test('a picker above the dialog can be opened and left by keyboard alone', async () => {
  await page.viewport(1000, 700)
  await render(
    <AddStudent>
      <DateTimePicker12h value="2026-03-05T14:07" onChange={noop} />
    </AddStudent>,
  )
  const trigger = page.getByRole('button', { name: /2:07 PM/ })
  trigger.element().focus()
  await userEvent.keyboard('{Enter}{Tab}')
  await expect.element(page.getByRole('button', { name: 'Previous month' })).toHaveFocus()
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}')
  await expect.element(trigger).toHaveFocus()
  await expect.element(page.getByRole('dialog', { name: 'Select date and time' })).not.toBeInTheDocument()
})

test('the buttons of a dialog and the focused field stay above the keyboard of a phone', async () => {
  await page.viewport(390, 800)
  const keyboard = Object.assign(new EventTarget(), { height: 800, offsetTop: 0, scale: 1 })
  vi.spyOn(window, 'visualViewport', 'get').mockReturnValue(keyboard as unknown as VisualViewport)
  await render(
    <Modal open onClose={noop} title="Add student" footer={<button type="button">Save</button>}>
      {['Name', 'Father', 'Mother', 'Village', 'Street', 'Phone'].map((label) => (
        <Field key={label} label={label}>
          <TextInput />
        </Field>
      ))}
    </Modal>,
  )
  await page.getByLabelText('Phone').click()
  keyboard.height = 450
  keyboard.dispatchEvent(new Event('resize'))
  const bottomOf = (name: string) => document.querySelector(name)!.getBoundingClientRect().bottom
  await expect.poll(() => bottomOf('.tv-modal-footer')).toBeLessThanOrEqual(450)
  expect(bottomOf('input:focus')).toBeLessThanOrEqual(bottomOf('.tv-modal-body'))

  keyboard.height = 800
  keyboard.dispatchEvent(new Event('resize'))
  await expect.poll(() => bottomOf('.tv-modal-footer')).toBe(800)
  vi.restoreAllMocks()
})

test.each([
  ['select', <Select key="" aria-label="Open" />, 'Open'],
  ['date field', <DateField key="" />, 'Open calendar'],
  ['date-time picker', <DateTimePicker12h key="" value="" onChange={noop} />, 'Select date & time'],
  ['filters menu', <CascadingFiltersMenu key="" groups={[]} />, 'Filters'],
  ['row menu', <RowMenu key="" label="Actions" items={[{ label: 'Hold', onSelect: noop }]} />, 'Actions'],
])('an open %s is the top layer until it closes', async (_, control, trigger) => {
  await page.viewport(1000, 700)
  await render(control)
  expect(topLayer()).toBeUndefined()
  await page.getByRole('button', { name: trigger }).click()
  await expect.poll(() => topLayer()).toBeDefined()
  await userEvent.keyboard('{Escape}')
  await expect.poll(() => topLayer()).toBeUndefined()
})
