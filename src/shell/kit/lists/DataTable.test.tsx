import { useState } from 'react'
import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Modal } from '../panels/Modal.tsx'
import { type DataColumn, DataTable } from './DataTable.tsx'
import { RowMenu } from './RowMenu.tsx'
import { STILL_MS } from './useMovedRows.ts'

afterEach(() => void vi.useRealTimers())

interface Student {
  id: string
  name: string
}

const students: Student[] = Array.from({ length: 1200 }, (_, index) => ({ id: `S-${index}`, name: `Student ${index}` }))
const columns: DataColumn<Student>[] = [
  { head: 'Student', cell: (student) => student.name },
  { head: 'Id', cell: (student) => student.id },
]

function RowForm({ name }: { name: string }) {
  const [isOpen, setIsOpen] = useState(false)
  return (
    <>
      <button type="button" onClick={() => setIsOpen(true)}>{`Edit ${name}`}</button>
      {isOpen && (
        <Modal open title="Edit" onClose={() => setIsOpen(false)}>
          <input aria-label="Name" />
        </Modal>
      )}
    </>
  )
}

async function renderStudents(shown = students) {
  const onOpen = vi.fn()
  const onHold = vi.fn()
  const table = (rows: Student[]) => (
    <DataTable
      label="Students"
      rows={rows}
      columns={columns}
      rowHeight={50}
      onOpen={(student) => onOpen(student.id)}
      actions={(student) => (
        <RowMenu label={`Actions of ${student.name}`} items={[{ label: 'Hold', onSelect: () => onHold(student.id) }]} />
      )}
    />
  )
  const { rerender } = await render(table(shown))
  return { onOpen, onHold, show: (rows: Student[]) => rerender(table(rows)) }
}

test('a long table draws only the rows near the window, to its very end', async () => {
  await page.viewport(1000, 700)
  const { onOpen, show } = await renderStudents()
  expect(document.querySelectorAll('tbody tr').length).toBeLessThan(40)

  const area = page.getByRole('region', { name: 'Students' }).element()
  area.scrollTop = area.scrollHeight
  const last = page.getByRole('cell', { name: 'Student 1199', exact: true })
  await expect.element(last).toBeVisible()
  expect(last.element().getBoundingClientRect().bottom).toBeLessThanOrEqual(area.getBoundingClientRect().bottom)
  await last.click()
  expect(onOpen).toHaveBeenCalledExactlyOnceWith('S-1199')

  await show(students.slice(0, 30))
  await expect.element(page.getByRole('cell', { name: 'Student 29', exact: true })).toBeVisible()
})

test('on a phone each row is a card whose menu does not open it', async () => {
  await page.viewport(390, 844)
  const { onOpen, onHold } = await renderStudents(students.slice(0, 10))
  await page.getByRole('button', { name: 'Actions of Student 1', exact: true }).click()
  await page.getByRole('menuitem', { name: 'Hold' }).click()
  expect(onHold).toHaveBeenCalledExactlyOnceWith('S-1')
  expect(onOpen).not.toHaveBeenCalled()

  // A press beside an open menu closes only that.
  const third = page.getByRole('link').nth(2)
  await page.getByRole('button', { name: 'Actions of Student 4', exact: true }).click()
  await third.click()
  await expect.element(page.getByRole('menu')).not.toBeInTheDocument()
  expect(onOpen).not.toHaveBeenCalled()
  await third.click()
  expect(onOpen).toHaveBeenCalledExactlyOnceWith('S-2')
})

test('turning a phone keeps the open form of a row', async () => {
  await page.viewport(390, 844)
  const row = (student: Student) => <RowForm name={student.name} />
  await render(<DataTable label="Students" rows={students.slice(0, 3)} columns={columns} actions={row} />)
  await page.getByRole('button', { name: 'Edit Student 1' }).click()
  await page.getByRole('textbox').fill('Half typed')

  await page.viewport(844, 390)
  await expect.element(page.getByRole('textbox')).toHaveValue('Half typed')
  await page.getByRole('button', { name: 'Close' }).click()
  await expect.element(page.getByRole('table')).toBeVisible()
})

test.each([
  ['table', 1000],
  ['list of cards', 390],
])('the row that moves up in a %s ignores a second press', async (_, width) => {
  await page.viewport(width, 700)
  // A fake timer, because a slow machine may take longer for the second press than the row ignores it.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const { onOpen, show } = await renderStudents(students.slice(0, 30))
  const { x, y } = page.getByText('Student 0', { exact: true }).element().getBoundingClientRect()
  const pressed = () => document.elementFromPoint(x, y) as HTMLElement
  const press = () => pressed().click()
  // The browser leaves out the content of cards until it first paints them.
  await expect.poll(() => pressed().textContent).toBe('Student 0')
  press()
  await show(students.slice(1, 30))
  press()
  expect(onOpen.mock.calls).toEqual([['S-0']])

  vi.advanceTimersByTime(STILL_MS)
  await expect.poll(() => pressed().textContent).toBe('Student 1')
  press()
  expect(onOpen).toHaveBeenLastCalledWith('S-1')
})

test('equal headers in two groups stay separate, and a phone shows them with their group', async () => {
  await page.viewport(1000, 700)
  const fees: DataColumn<Student>[] = [
    { head: 'Student', cell: (student) => student.name, total: 'Total' },
    { head: 'Paid', group: 'Term 1', cell: () => '₹ 10', total: '₹ 30' },
    { head: 'Paid', group: 'Term 2', cell: () => '₹ 20', total: '₹ 60' },
  ]
  await render(<DataTable label="Fees" rows={students.slice(0, 3)} columns={fees} />)
  await expect.element(page.getByText('Term 2')).toBeVisible()
  await expect.element(page.getByRole('row', { name: 'Total ₹ 30 ₹ 60' })).toBeVisible()

  await page.viewport(390, 844)
  await expect.element(page.getByRole('definition').last()).toHaveTextContent('₹ 60')
  await expect.element(page.getByRole('term').last()).toHaveTextContent('Term 2: Paid')
})
