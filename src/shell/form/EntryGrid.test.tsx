import { QueryClientProvider } from '@tanstack/react-query'
import { createMemoryHistory, createRootRoute, createRouter, RouterProvider } from '@tanstack/react-router'
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { InstituteContextProvider } from '../../core/institute/InstituteContext.tsx'
import { createAdminQueryClient } from '../../core/query/client.ts'
import { ToastProvider } from '../toast/ToastProvider.tsx'
import { toasts } from '../toast/toasts.ts'
import { type Entries, EntryGrid } from './EntryGrid.tsx'
import { FormDialog } from './FormDialog.tsx'
import { useForm } from './useForm.ts'

const names = ['Asha', 'Bina', 'Chitra']
const record: Entries = { 'Asha.internal': 40, 'Bina.internal': 31, 'Chitra.internal': null }
const send = vi.fn(async (_changes: Partial<Entries>): Promise<unknown> => null)

function Marks() {
  const form = useForm({ record, send, done: 'Marks updated', failed: 'Not saved' })
  const total = (name: string) => (form.values[`${name}.internal`] ?? 0) + (form.values[`${name}.external`] ?? 0)
  return (
    <FormDialog form={form} title="Marks">
      <EntryGrid
        label="Scores"
        form={form}
        rows={names}
        rowKey={(name) => name}
        rowName={(name) => name}
        rowHead="Student"
        columns={[
          { name: 'internal', head: 'Internal', max: 50 },
          { head: 'Total', cell: total },
          { name: 'external', head: 'External', max: 50, decimals: 1 },
        ]}
      />
    </FormDialog>
  )
}

beforeEach(async () => {
  toasts.set([])
  const router = createRouter({ routeTree: createRootRoute({ component: Marks }), history: createMemoryHistory() })
  await render(
    <QueryClientProvider client={createAdminQueryClient()}>
      <InstituteContextProvider>
        <ToastProvider>
          <RouterProvider router={router as never} />
        </ToastProvider>
      </InstituteContextProvider>
    </QueryClientProvider>,
  )
})

const cell = (column: string, name: string) => page.getByLabelText(`${column}, ${name}`)

test('a column is typed in with Enter, and only the changed cells are sent', async () => {
  await expect.element(cell('Internal', 'Asha')).toHaveFocus()
  await userEvent.keyboard('45{Enter}31{Enter}0')
  await expect.element(cell('Internal', 'Chitra')).toHaveFocus()
  // Skips the column of sums, which has no input.
  await userEvent.keyboard('{ArrowRight}{ArrowUp}7.5{ArrowLeft}')
  await expect.element(cell('External', 'Bina')).toHaveFocus()
  await expect.element(page.getByRole('row', { name: 'Bina' })).toHaveTextContent('38.5')
  await userEvent.keyboard('{ArrowUp}{ArrowLeft}')
  await expect.element(cell('Internal', 'Asha')).toHaveFocus()
  expect(send).not.toHaveBeenCalled()

  await page.getByRole('button', { name: 'Save' }).click()
  await expect.element(page.getByText('Marks updated')).toBeVisible()
  expect(send).toHaveBeenCalledExactlyOnceWith(
    { 'Asha.internal': 45, 'Chitra.internal': 0, 'Bina.external': 7.5 },
    expect.anything(),
  )
})

test('a wrong figure complains in its cell until the old one is typed back', async () => {
  const bina = cell('Internal', 'Bina')
  await bina.click()
  await userEvent.keyboard('310{Enter}')
  await expect.element(cell('Internal', 'Chitra')).toHaveFocus()
  await expect.element(bina).toHaveValue('310')
  await expect.element(bina).toHaveAccessibleDescription('Enter 50 or less')
  await userEvent.keyboard('{ArrowUp}{End}{Backspace}')
  await expect.element(bina).toBeValid()
  await expect.element(page.getByText('Enter 50 or less')).not.toBeInTheDocument()
})

test('Enter in the last row moves to the next column, and at the end of the sheet selects the figure', async () => {
  await cell('Internal', 'Chitra').click()
  await userEvent.keyboard('1{Enter}8{ArrowDown}{ArrowDown}7{ArrowDown}9{Enter}5')
  await expect.element(cell('Internal', 'Chitra')).toHaveValue('1')
  await expect.element(cell('External', 'Asha')).toHaveValue('8')
  await expect.element(cell('External', 'Chitra')).toHaveValue('5')
})

function paste(input: Element, text: string) {
  const clipboardData = new DataTransfer()
  clipboardData.setData('text/plain', text)
  input.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
}

test('nothing is pasted when the copied column has a heading or another number of lines, apart from empty ones at its end', async () => {
  const first = cell('Internal', 'Asha')
  await first.click()
  for (const copied of ['Marks\r\n12\r\n13\r\n14\r\n', '12\n13']) {
    paste(first.element(), copied)
    await expect
      .element(page.getByText(/^Nothing was pasted: you copied [24] lines, but the sheet has 3 rows/))
      .toBeVisible()
    await page.getByRole('button', { name: 'Dismiss notification' }).click()
  }
  // A heading may take the place of the last figure.
  paste(first.element(), 'Marks\r\n12\r\n13\r\n')
  await expect.element(page.getByText(/^Nothing was pasted: “Marks” is not a figure/)).toBeVisible()
  await expect.element(first).toHaveValue('40')
  await expect.element(cell('Internal', 'Bina')).toHaveValue('31')

  paste(first.element(), '12\r\n13\r\n14\r\n\r\n')
  await expect.element(cell('Internal', 'Chitra')).toHaveValue('14')
})

test('a pasted column fills the cells, and an invalid figure shows an error', async () => {
  const first = cell('External', 'Asha')
  await first.click()
  paste(first.element(), '12\r\nabsent\r\n45.5\r\n')
  await expect.element(first).toHaveValue('12')
  await expect.element(cell('External', 'Chitra')).toHaveValue('45.5')
  await expect.element(cell('External', 'Bina')).toHaveAccessibleDescription('Enter a number')
  await expect.element(page.getByRole('row', { name: 'Asha' })).toHaveTextContent('52')

  await cell('External', 'Bina').fill('3')
  await page.getByRole('button', { name: 'Save' }).click()
  await expect.element(page.getByText('Marks updated')).toBeVisible()
  const pasted = { 'Asha.external': 12, 'Bina.external': 3, 'Chitra.external': 45.5 }
  expect(send).toHaveBeenLastCalledWith(pasted, expect.anything())
})
