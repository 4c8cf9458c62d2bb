/*
 * Runs the people search hook against a fake service that hands out students in three pages. The
 * typed words occur on the first and the last page, so the hook has to read on past a page without
 * a match to return every namesake.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { afterEach, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { createAdminQueryClient } from '../../core/query/client.ts'
import { writeJson } from '../../core/storage/storage.ts'
import { usePeople } from './usePeople.ts'

afterEach(() => {
  vi.unstubAllGlobals()
  localStorage.clear()
})

/**
 * The index of a page is its cursor. The fake service ignores the typed text, so "Anil Sen" and
 * "Anil Verma" must not reach the result.
 */
const PAGES = [['Anil Rao', 'Anil Sen'], ['Anil Verma'], ['Anil Rao', 'Rao Anil Kumar']]

test('the search finds all students of the same name, also those on later pages', async () => {
  writeJson('tavrin.admin.supabase.auth.v1', { access_token: 'token', refresh_token: 'unused' })
  vi.stubGlobal('fetch', async (url: string) => {
    // Without a cursor this is 0, the first page, because `Number(null)` is 0.
    const page = Number(new URL(url).searchParams.get('cursor'))
    const data = PAGES[page]!.map((displayName, index) => ({ id: `${page}-${index}`, displayName }))
    const isLast = page === PAGES.length - 1
    return Response.json({ data, next_cursor: isLast ? null : String(page + 1), has_more: !isLast })
  })
  const school = {
    instituteId: '9f1c7a52-5a3e-4d0b-8a11-2b7c6d5e4f30',
    hasStudents: true,
    hasTeachers: false,
    typed: 'rao anil',
  }
  const client = createAdminQueryClient()
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={client}>{children}</QueryClientProvider>
  )
  const { result } = await renderHook(() => usePeople(school), { wrapper })
  // Loading ends only once the later pages have been read as well.
  await expect.poll(() => result.current.loading).toEqual([])
  expect(result.current.students.map(({ label }) => label)).toEqual(['Anil Rao', 'Anil Rao', 'Rao Anil Kumar'])
  expect(result.current.hasMore).toBe(false)
})
