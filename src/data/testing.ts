import { vi } from 'vitest'
import { NEEMGROVE } from '../../standin/firstData/place.ts'
import { startStandin } from '../../standin/testing.ts'
import type { RecordsName } from '../../standin/world.ts'
import { writeJson } from '../core/storage.ts'
import { FakeStorage } from '../core/testing/fakeStorage.ts'

/** A school for loaders: the application's own client, signed in as the principal, in front of the stand-in. */
export async function openSchool() {
  const { as, dev, fetch, service, changeFeed } = startStandin()
  const principal = await as('vidya.hegde')
  const { instituteId } = NEEMGROVE

  /** What the loaders have asked for, without "/api/v1". */
  const requests: string[] = []
  const origin = 'http://school.test'
  vi.stubGlobal('location', { origin })
  vi.stubGlobal('localStorage', new FakeStorage())
  const session = { access_token: principal.token, refresh_token: 'unused', expires_at: Date.now() / 1000 + 3600 }
  writeJson('tavrin.admin.supabase.auth.v1', session)
  vi.stubGlobal('fetch', async (input: string, init?: RequestInit) => {
    requests.push(input.replace(`${origin}/api/v1`, ''))
    return fetch(new Request(input, init))
  })

  return {
    instituteId,
    requests,
    principal,
    dev,
    changeFeed,
    world: service.world,
    /** The id of some record of the school. */
    idOf: (records: RecordsName) => {
      const all: { id: string; instituteId: string }[] = service.world[records].all()
      return all.find((record) => record.instituteId === instituteId)?.id ?? ''
    },
    /** Lets the next request below the path fail. */
    failNext: (path: string, status: number, message: string) =>
      dev('POST', '/faults', { path: `/api/v1${path}`, status, message }),
  }
}

export type School = Awaited<ReturnType<typeof openSchool>>
