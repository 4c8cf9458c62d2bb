import { QueryClient } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import { openSchool } from '../testing.ts'
import { refuseClosedYear } from './refuseClosedYear.ts'

test('a year that a colleague has closed meanwhile takes no more students', async () => {
  const { instituteId, world, failNext } = await openSchool()
  const [year] = world.academicYears.where({ instituteId, status: 'active' })
  const [next] = world.academicYears.where({ instituteId, status: 'upcoming' })
  const cache = new QueryClient()
  const check = () => refuseClosedYear(cache, instituteId, year!.id)
  await check()

  world.academicYears.change(year!.id, { status: 'completed' })
  world.academicYears.change(next!.id, { status: 'active' })
  await expect(check()).rejects.toThrow(`${year!.name} has been closed. ${next!.name} is the active year now.`)

  // Without an answer, the student can still be enrolled, for example offline.
  await failNext('/academic-years', 403, 'No access')
  await check()
})
