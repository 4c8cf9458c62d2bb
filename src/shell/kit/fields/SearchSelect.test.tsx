import { useState } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Field } from './Field.tsx'
import { SearchSelect } from './SearchSelect.tsx'

const students = Array.from({ length: 1300 }, (_, index) => ({
  value: `s${index}`,
  label: `Student ${index} · Class ${index % 12}`,
  text: `Student ${index} Class ${index % 12} NE-${index}`,
}))
const send = vi.fn()

function Enroll() {
  const [student, setStudent] = useState('')
  return (
    <form action={() => send(student)}>
      <Field label="Student">
        <SearchSelect options={students} value={student} onChange={({ target }) => setStudent(target.value)} />
      </Field>
      <button type="submit">Enroll {student}</button>
    </form>
  )
}

const box = page.getByRole('combobox', { name: 'Student' })
const options = page.getByRole('option')

beforeEach(async () => {
  await render(<Enroll />)
})

test('a long list renders only the visible options, and each can be reached', async () => {
  await box.click()
  await expect.element(options.first()).toHaveTextContent('Student 0 ')
  expect(options.elements().length).toBeLessThan(30)
  await userEvent.keyboard('{ArrowUp}')
  await expect.element(page.getByRole('option', { name: 'Student 1299 ' })).toBeInViewport()
  await userEvent.keyboard('{Enter}')
  await expect.element(box).toHaveValue('Student 1299 · Class 3')
  await expect.element(page.getByRole('button', { name: 'Enroll s1299' })).toBeVisible()

  // The list opens at the chosen option.
  await box.click()
  await expect.element(page.getByRole('option', { selected: true })).toBeInViewport()
})

test('typing finds somebody by any part, and the keys choose without sending the form', async () => {
  await userEvent.keyboard('{Tab}class student 12')
  await expect.element(options.first()).toHaveTextContent('Student 12 ')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('listbox')).not.toBeInTheDocument()
  // The chosen text is selected, so that typing replaces it with the next search.
  await userEvent.keyboard('NE-77')
  await options.nth(1).click()
  await expect.element(box).toHaveValue('Student 770 · Class 2')
  await expect.element(box).toHaveFocus()
  expect(send).not.toHaveBeenCalled()
})

test.each([
  ['a number that one student has', 'NE-1205', 's1205'],
  ['letters that several have', 'Stud', ''],
  ['letters that nobody has', 'xyz', ''],
  ['nothing', '{Backspace}', ''],
])('leaving the field with %s', async (_, typed, student) => {
  await userEvent.keyboard('{Tab}student 7')
  await expect.element(options.nth(1)).toHaveTextContent('Student 70 ')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('button', { name: 'Enroll s7' })).toBeVisible()
  await userEvent.keyboard(`${typed}{Tab}`)
  await expect.element(page.getByRole('button', { name: `Enroll ${student}`.trim(), exact: true })).toHaveFocus()
})

test('a search left without a choice blocks the form until a student is chosen', async () => {
  await userEvent.keyboard('{Tab}student 7')
  await expect.element(options.nth(1)).toHaveTextContent('Student 70 ')
  await userEvent.keyboard('{Enter}Stud{Tab}')
  await expect.element(page.getByText('Choose one from the list')).toBeVisible()
  await expect.element(box).toHaveValue('Stud')
  await userEvent.keyboard('{Enter}')
  expect(send).not.toHaveBeenCalled()
  // The form has focused the field again.
  await expect.element(box).toHaveFocus()
  await userEvent.keyboard('NE-1205{Tab}{Enter}')
  expect(send).toHaveBeenCalledWith('s1205')
})
