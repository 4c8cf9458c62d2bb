import { vi } from 'vitest'
import { NEEMGROVE } from '../../standin/firstData/place.ts'
import { startStandin } from '../../standin/testing.ts'
import type { RecordsName } from '../../standin/world.ts'
import type { CreateAttempt, CreateMemory } from '../core/api/create.ts'
import { writeJson } from '../core/storage/storage.ts'
import { FakeStorage } from '../core/testing/fakeStorage.ts'

/** A school for testing loaders: the real client, signed in as the principal, sends its requests to the stand-in. */
export async function openSchool() {
  const { as, dev, fetch, service, changeFeed } = startStandin()
  const principal = await as('vidya.hegde')
  const { instituteId } = NEEMGROVE

  /** The requests of the loaders, without "/api/v1". */
  const requests: string[] = []
  const origin = 'http://school.test'
  vi.stubGlobal('location', { origin })
  vi.stubGlobal('localStorage', new FakeStorage())
  const session = { access_token: principal.token, refresh_token: 'unused', expires_at: Date.now() / 1000 + 3600 }
  writeJson('tavrin.admin.supabase.auth.v1', session)
  /** The paths of lists whose first record has null in all fields but the ids. */
  const gaps = new Set<string>()
  vi.stubGlobal('fetch', async (input: string, init?: RequestInit) => {
    const request = input.replace(`${origin}/api/v1`, '')
    requests.push(request)
    const answer = await fetch(new Request(input, init))
    return gaps.has(request.replace(/\?.*/, '')) ? withGaps(answer) : answer
  })

  return {
    instituteId,
    requests,
    gaps,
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

/** Like the memory of a form, also when the form was restored after a reload. */
export function formMemory(): CreateMemory {
  let stored = '{}'
  return {
    get attempt() {
      return (JSON.parse(stored) as { attempt?: CreateAttempt }).attempt
    },
    keep: (attempt) => {
      stored = JSON.stringify({ attempt })
    },
    isOfForm: true,
  }
}

/**
 * Runs a write during which the connection is lost: the service carries out the POST to this path, but neither answers
 * it nor anything after it. Returns the error message. Then the connection is back.
 */
export async function loseConnectionAfterPost(path: string, write: () => Promise<unknown>) {
  const reach = fetch
  let isDown = false
  vi.useFakeTimers({ shouldAdvanceTime: true })
  vi.stubGlobal('fetch', async (input: string, init?: RequestInit) => {
    if (isDown) throw new TypeError('Failed to fetch')
    const answer = await reach(input, init)
    isDown = init?.method === 'POST' && input.endsWith(path)
    if (isDown) throw new TypeError('Failed to fetch')
    return answer
  })
  const outcome = write().then(
    () => 'no error',
    (error: Error) => error.message,
  )
  await vi.advanceTimersByTimeAsync(60_000)
  const message = await outcome
  vi.useRealTimers()
  vi.stubGlobal('fetch', reach)
  return message
}

async function withGaps(answer: Response) {
  const body = (await answer.json()) as { data: object[] }
  if (!Array.isArray(body.data)) return Response.json(body)
  const [first, ...others] = body.data
  const emptied = Object.entries(first ?? {}).map(([name, value]: [string, unknown]) => [
    name,
    /^id$|Id$/.test(name) ? value : null,
  ])
  return Response.json({ ...body, data: [Object.fromEntries(emptied), ...others] })
}

export type School = Awaited<ReturnType<typeof openSchool>>
