import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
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
