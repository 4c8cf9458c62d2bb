import { createMemoryHistory, createRootRoute, createRouter, RouterProvider } from '@tanstack/react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { NOTHING_KNOWN, setApiAccessState } from '../../core/access/permissions.ts'
import { setAcademicYearLock } from '../../core/access/readOnly.ts'
import { canWriteForRole } from '../../core/access/writes.ts'
import { ReadOnlyNotice } from './ReadOnlyNotice.tsx'

afterEach(() => localStorage.clear())

test('an institute without an active year may not write, and is told the remedy', async () => {
  const router = createRouter({
    routeTree: createRootRoute({ component: ReadOnlyNotice }),
    history: createMemoryHistory(),
  })
  await render(<RouterProvider router={router as never} />)
  const changes = vi.fn()
  window.addEventListener('tavrin-platform-readonly-changed', changes)
  expect(canWriteForRole(undefined, '/subjects')).toBe(true)

  setAcademicYearLock({ locked: true })
  setAcademicYearLock({ locked: true })
  expect(changes).toHaveBeenCalledTimes(1)
  expect(canWriteForRole(undefined, '/subjects')).toBe(false)
  expect(canWriteForRole(undefined, '/academic-management')).toBe(true)
  expect(canWriteForRole(undefined, '/students')).toBe(true)
  expect(canWriteForRole(undefined, '/marks')).toBe(true)
  const remedy = page.getByRole('status').getByRole('link', { name: 'Academics' })
  await expect.element(remedy).toHaveAttribute('href', '/academic-management?view=years')

  setApiAccessState({ ...NOTHING_KNOWN, instituteId: 'school', permissions: { '/subjects': 'full' } })
  await expect.element(page.getByText('Your principal or administrator can set the academic year.')).toBeVisible()
  await expect.element(remedy).not.toBeInTheDocument()
  setApiAccessState(NOTHING_KNOWN)

  setAcademicYearLock({ locked: false, yearLabel: '2026-2027' })
  await expect.element(page.getByRole('status')).not.toBeInTheDocument()
  expect(canWriteForRole(undefined, '/subjects')).toBe(true)
})
