import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Field } from './Field.tsx'
import { Select } from './Select.tsx'
import { TextareaInput } from './TextareaInput.tsx'
import { TextInput } from './TextInput.tsx'

test.each([
  ['text', <TextInput key="" />],
  ['date', <TextInput key="" type="date" />],
  ['long text', <TextareaInput key="" />],
  ['choice', <Select key="" />],
])('a required %s is announced as such', async (_, control) => {
  await render(
    <Field label="Joined" required>
      {control}
    </Field>,
  )
  await expect.element(page.getByLabelText('Joined').first()).toHaveAccessibleName('Joined required')
})

test('half a time is not taken for no time', async () => {
  await render(
    <Field label="From">
      <TextInput type="time" />
    </Field>,
  )
  const from = page.getByLabelText('From')
  await from.click()
  await userEvent.keyboard('09')
  ;(from.element() as HTMLInputElement).checkValidity()
  await expect.element(from).toHaveAccessibleDescription('Complete the time')
  await userEvent.keyboard('{ArrowLeft}{Backspace}')
  ;(from.element() as HTMLInputElement).blur()
  await expect.element(from).not.toHaveAccessibleDescription()
})
