import { createMemoryHistory, createRootRoute, createRouter, RouterProvider } from '@tanstack/react-router'
import { useState } from 'react'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import type { ClassScope } from './audience.ts'
import { ClassSectionAudiencePicker } from './ClassSectionAudiencePicker.tsx'

const option = (grade: string, section: string) => ({
  key: `${grade}-${section}`,
  grade,
  section,
  label: `${grade} · Sec ${section}`,
})
const options = [option('Class 9', 'A'), option('Class 10', 'A'), option('Class 10', 'B')]

function AnnouncementForm() {
  const [scope, setScope] = useState<ClassScope>('all')
  const [keys, setKeys] = useState<string[]>([])
  return (
    <>
      <ClassSectionAudiencePicker
        scope={scope}
        selectedKeys={keys}
        onScopeChange={setScope}
        onSelectedKeysChange={setKeys}
        options={options}
      />
      <output>{`${scope}: ${keys.join(', ')}`}</output>
    </>
  )
}

const press = (name: string) => page.getByRole('button', { name, exact: true }).click()
const tick = (name: string) => page.getByRole('checkbox', { name }).click()

test('sections are ticked one by one or class by class, and count once they are confirmed', async () => {
  const router = createRouter({
    routeTree: createRootRoute({ component: AnnouncementForm }),
    history: createMemoryHistory(),
  })
  await render(<RouterProvider router={router as never} />)
  const chosen = page.getByRole('status')
  await page.getByRole('radio', { name: 'Select classes' }).click()
  await press('Clear')
  await expect.element(page.getByRole('button', { name: 'OK · 0 selected' })).toBeDisabled()
  await press('Cancel')
  await expect.element(chosen).toHaveTextContent('selected:')
  await expect.element(page.getByText('Nothing selected yet')).toBeVisible()

  await press('Change')
  await press('OK · 3 selected')
  await press('Change')
  await page.getByRole('group', { name: 'Class 10' }).getByRole('checkbox', { name: 'Sec A' }).click()
  await expect.element(page.getByRole('checkbox', { name: 'Class 10 1/2' })).toBePartiallyChecked()
  await tick('Class 10')
  await tick('Class 9')
  await press('OK · 2 selected')
  await expect.element(chosen).toHaveTextContent('selected: Class 10-B, Class 10-A')
  await expect.element(page.getByText('Class 10 · Sec B')).toBeVisible()

  await page.getByRole('radio', { name: 'All classes' }).click()
  await expect.element(chosen).toHaveTextContent(/^all:$/)
})
