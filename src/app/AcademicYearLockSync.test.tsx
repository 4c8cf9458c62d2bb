import { QueryClientProvider } from '@tanstack/react-query'
import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { startStandin } from '../../standin/testing.ts'
import { isPlatformReadOnly, setAcademicYearLock } from '../core/access/readOnly.ts'
import { purgeSignedInData } from '../core/auth/signOut.ts'
import { writeActiveInstituteId } from '../core/institute/activeInstitute.ts'
import { InstituteContextProvider, useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { createAdminQueryClient } from '../core/query/client.ts'
import { useCatalogYearsQuery } from '../data/academics/academicYears.ts'
import { useEnrollmentsListQuery } from '../data/academics/enrollments.ts'
import { AcademicYearLockSync } from './AcademicYearLockSync.tsx'

const { as, fetch } = startStandin()

afterEach(async () => {
  await purgeSignedInData()
  vi.useRealTimers()
  vi.unstubAllGlobals()
  localStorage.clear()
})

const Students = () => {
  useEnrollmentsListQuery(useInstituteContext().activeInstituteId)
  return null
}

const Years = () => {
  useCatalogYearsQuery(useInstituteContext().activeInstituteId)
  return null
}

async function openOffice() {
  const requests: string[] = []
  vi.stubGlobal('fetch', (input: string, init?: RequestInit) => {
    requests.push(input)
    return fetch(new Request(input, init))
  })
  const rosterReads = () => requests.filter((path) => path.includes('/enrollments?')).length
  const principal = await as('vidya.hegde')
  const session = { access_token: principal.token, refresh_token: 'unused' }
  localStorage.setItem('tavrin.admin.supabase.auth.v1', JSON.stringify(session))
  const institute_id: string = (await principal.get('/me')).data.institutes[0].instituteId
  writeActiveInstituteId(institute_id)
  const cache = createAdminQueryClient()
  const office = (nextPage: boolean) => (
    <QueryClientProvider client={cache}>
      <InstituteContextProvider>
        <AcademicYearLockSync />
        <Students />
        {nextPage && <Years />}
      </InstituteContextProvider>
    </QueryClientProvider>
  )
  const { rerender } = await render(office(false))
  await expect.poll(rosterReads).toBe(1)
  return { principal, institute_id, rosterReads, openNextPage: () => rerender(office(true)) }
}

test('when a colleague has activated the next academic year, the students load again with the next page', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const { principal, institute_id, rosterReads, openNextPage } = await openOffice()
  const { data: years } = await principal.get(`/academic-years?institute_id=${institute_id}&status=upcoming`)
  await principal.patch(`/academic-years/${years[0].id}`, { status: 'active' })
  vi.setSystemTime(Date.now() + 46_000)
  await openNextPage()
  await expect.poll(rosterReads).toBe(2)
})

test('a window in an institute without an active year does not lock other windows permanently', async () => {
  const lockThere = () => setAcademicYearLock({ locked: true, instituteId: 'another' })
  lockThere()
  await openOffice()
  await expect.poll(isPlatformReadOnly).toBe(false)
  lockThere()
  window.dispatchEvent(new Event('focus'))
  expect(isPlatformReadOnly()).toBe(false)
})
