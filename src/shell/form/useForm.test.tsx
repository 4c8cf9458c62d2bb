import { QueryClientProvider } from '@tanstack/react-query'
import { createMemoryHistory, createRootRoute, createRouter, RouterProvider } from '@tanstack/react-router'
import { useState } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { ApiClientError } from '../../core/api/error.ts'
import { InstituteContextProvider } from '../../core/institute/InstituteContext.tsx'
import { createAdminQueryClient } from '../../core/query/client.ts'
import { Field } from '../kit/fields/Field.tsx'
import { Select } from '../kit/fields/Select.tsx'
import { TextInput } from '../kit/fields/TextInput.tsx'
import { ToastProvider } from '../toast/ToastProvider.tsx'
import { FormDialog } from './FormDialog.tsx'
import { useForm } from './useForm.ts'

const asha = { firstName: 'Asha', house: 'Neem', contact: '98450 12345' }
const send = vi.fn(async (_changes: Partial<typeof asha>): Promise<unknown> => null)

function EditStudent({ record, onClose }: { record: typeof asha | null; onClose: () => void }) {
  const form = useForm({
    record,
    rules: ({ firstName, contact }) => ({
      firstName: !firstName.trim() && 'First name is required.',
      contact: contact.length < 5 && 'Too short.',
    }),
    send,
    done: 'Student updated',
    failed: 'Not saved',
    onClose,
  })
  const { field, errors } = form
  if (!record) return 'Student not found.'
  return (
    <FormDialog form={form} title="Edit student">
      <Field label="First name" required error={errors.firstName}>
        <TextInput {...field('firstName')} />
      </Field>
      <Field label="House" hint="Of the sports day">
        <Select {...field('house')}>
          <option>Neem</option>
          <option>Ashoka</option>
        </Select>
      </Field>
      <Field label="Contact" error={errors.contact}>
        <TextInput {...field('contact')} />
      </Field>
    </FormDialog>
  )
}

function Office() {
  const [record, setRecord] = useState<typeof asha | null>(asha)
  const [isOpen, setIsOpen] = useState(true)
  return (
    <>
      <button type="button" onClick={() => setRecord({ ...asha, house: 'Ashoka', contact: '1' })}>
        Let a colleague change the record
      </button>
      <button type="button" onClick={() => setRecord(null)}>
        Let a colleague delete the record
      </button>
      {isOpen ? <EditStudent record={record} onClose={() => setIsOpen(false)} /> : 'All students'}
    </>
  )
}

beforeEach(async () => {
  send.mockClear()
  const router = createRouter({
    routeTree: createRootRoute({ component: Office }),
    history: createMemoryHistory(),
  })
  await render(
    <QueryClientProvider client={createAdminQueryClient()}>
      <InstituteContextProvider>
        <ToastProvider>
          <RouterProvider router={router as never} />
        </ToastProvider>
      </InstituteContextProvider>
    </QueryClientProvider>,
  )
  await expect.element(dialog).toBeVisible()
})

const dialog = page.getByRole('dialog', { name: 'Edit student' })
const question = page.getByRole('dialog', { name: 'Discard your changes?' })
const contact = page.getByLabelText('Contact')
const save = page.getByRole('button', { name: 'Save' })

/** Clicks a button behind the dialog, which the user's pointer can't reach. */
const letColleague = (deed: 'change' | 'delete') =>
  page
    .getByRole('button', { name: `Let a colleague ${deed}` })
    .element()
    .dispatchEvent(new MouseEvent('click', { bubbles: true }))

test('only what was changed is sent, even when a colleague has changed the rest meanwhile', async () => {
  await contact.fill('98860 00217')
  letColleague('change')
  await expect.element(page.getByRole('button', { name: 'House' })).toHaveTextContent('Ashoka')
  await save.click()
  await expect.element(page.getByText('Student updated')).toBeVisible()
  expect(send.mock.calls.map(([changes]) => changes)).toEqual([{ contact: '98860 00217' }])
  await expect.element(dialog).not.toBeInTheDocument()
})

test('a page outlives the deletion of the record that somebody is editing there', async () => {
  await contact.fill('1')
  await save.click()
  await expect.element(page.getByText('Too short.')).toBeVisible()
  letColleague('delete')
  await expect.element(page.getByText('Student not found.')).toBeVisible()
})

test('an untouched form closes at once and sends nothing', async () => {
  await contact.fill('1')
  await contact.fill(asha.contact)
  await save.click()
  await expect.element(page.getByText('All students')).toBeVisible()
  expect(send).not.toHaveBeenCalled()
})

test('closing a changed form asks once, and the user can keep editing', async () => {
  await contact.fill('98860 00217')
  await userEvent.keyboard('{Escape}')
  await expect.element(question).toBeVisible()
  await userEvent.keyboard('{Escape}')
  await expect.element(question).not.toBeInTheDocument()
  await expect.element(contact).toHaveValue('98860 00217')

  await page.getByRole('button', { name: 'Cancel' }).click()
  await page.getByRole('button', { name: 'Discard' }).click()
  await expect.element(page.getByText('All students')).toBeVisible()
})

test('an invalid form focuses the first wrong field, whose message disappears once it is corrected', async () => {
  const firstName = page.getByLabelText('First name')
  await firstName.fill(' ')
  await contact.fill('9')
  await save.click()
  await expect.element(firstName).toHaveFocus()
  await expect.element(firstName).toBeInvalid()
  await expect.element(firstName).toHaveAccessibleDescription('First name is required.')
  await expect.element(firstName).toHaveAccessibleName('First name required')

  await firstName.fill('Usha')
  await expect.element(firstName).toBeValid()
  await expect.element(contact).toHaveAccessibleDescription('Too short.')
  expect(send).not.toHaveBeenCalled()
})

test('an invalid text stops the save, and its field shows why', async () => {
  const control = contact.element() as HTMLInputElement
  control.setCustomValidity('This is no number.')
  await save.click()
  await expect.element(contact).toHaveAccessibleDescription('This is no number.')
  await expect.element(contact).toHaveFocus()
  await page.getByRole('button', { name: 'Close dialog' }).click()
  await expect.element(question).toBeVisible()
  await page.getByRole('button', { name: 'Keep editing' }).click()

  control.setCustomValidity('')
  await contact.fill('98860 00217')
  await expect.element(contact).toBeValid()
  await save.click()
  await expect.element(page.getByText('Student updated')).toBeVisible()
})

test('an error from the service is shown at its field, and the form keeps its values', async () => {
  const refuse = (details: object) =>
    send.mockRejectedValueOnce(new ApiClientError({ status: 400, code: 'X', message: 'Refused', details }))
  refuse({ first_name: ['is taken'] })
  const firstName = page.getByLabelText('First name')
  await firstName.fill('Usha')
  await save.click()
  await expect.element(firstName).toHaveAccessibleDescription('is taken')
  await expect.element(firstName).toHaveValue('Usha')
  await firstName.fill('Usharani')
  await expect.element(firstName).toBeValid()

  // This field shows no errors, so the message has to name it.
  refuse({ house: 'is full' })
  await save.click()
  await expect.element(page.getByText('Refused (house: is full)')).toBeVisible()
})
