import { once } from 'node:events'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createServer, type ViteDevServer } from 'vite'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { startStandin, testSecrets as secrets } from './testing.ts'
import { standinPlugin } from './vite-plugin.ts'

/**
 * The cache folder lies in here, and the plugin keeps its signing key in that folder. Both servers
 * use this root, so the second one finds the key of the first.
 */
const root = mkdtempSync(join(tmpdir(), 'stand-in-'))
let server: ViteDevServer

async function start() {
  // The plugin reads these through `loadEnv`. Without them it would make up a random password and
  // PIN at each start.
  vi.stubEnv('STAND_IN_PASSWORD', secrets.password)
  vi.stubEnv('STAND_IN_PIN', secrets.pin)
  server = await createServer({
    configFile: false,
    root,
    cacheDir: join(root, 'cache'),
    logLevel: 'silent',
    server: { port: 0, host: '127.0.0.1' },
    plugins: [standinPlugin()],
  })
  await server.listen()
}

/**
 * Port 0 lets the system choose a free port, so the address is read again for each request. After
 * a restart it can differ.
 */
const host = () => `127.0.0.1:${(server.httpServer!.address() as { port: number }).port}`
const send = (path: string, init?: RequestInit) => fetch(`http://${host()}${path}`, init)

const json = (body: unknown) => ({
  method: 'POST',
  headers: { 'content-type': 'application/json' },
  body: JSON.stringify(body),
})

beforeAll(start)
afterAll(async () => {
  vi.unstubAllEnvs()
  await server.close()
  rmSync(root, { recursive: true })
})

test('people stay signed in when the server restarts', async () => {
  const email = 'vidya.hegde@neemgrove.example'
  const answer = await send('/auth/v1/token?grant_type=password', json({ email, password: secrets.password }))
  const { access_token, refresh_token } = (await answer.json()) as Record<string, string>
  // The new server has a new plugin instance and new worlds, so the tokens cannot rely on anything
  // the old one held in memory.
  await server.close()
  await start()
  expect((await send('/api/v1/me', { headers: { authorization: `Bearer ${access_token}` } })).status).toBe(200)
  expect((await send('/auth/v1/token?grant_type=refresh_token', json({ refresh_token }))).status).toBe(200)
})

test('a dropped request gets no answer, and the next one does', async () => {
  const path = '/api/v1/auth/staff/institutes'
  await send('/dev/faults', json({ path, drop: true }))
  // The plugin destroys the connection without a response, which `fetch` reports as a `TypeError`.
  await expect(send(path)).rejects.toThrow(TypeError)
  expect((await send(path)).status).toBe(200)
})

test('a browser that leaves in the middle of a response does not stop the server', async () => {
  const standin = startStandin()
  const { token, get } = await standin.as('vidya.hegde')
  const { instituteId } = (await get('/me')).data.institutes[0]
  const headers = { authorization: `Bearer ${token}`, 'accept-encoding': 'gzip' }
  const url = `http://standin/api/v1/attendance/registers?institute_id=${instituteId}&limit=1000`
  const reader = (await standin.fetch(new Request(url, { headers }))).body!.getReader()
  await reader.read()
  // Node stops compressing while nobody reads, and throws outside of any request when a reader leaves as it goes on.
  await new Promise((resolve) => setTimeout(resolve, 50))
  // This read is not awaited, so that `cancel` comes while the response is being produced again.
  void reader.read()
  await reader.cancel()
  // An error outside of a request needs time to appear. Vitest then fails the run, so the test
  // needs no `expect`.
  await new Promise((resolve) => setTimeout(resolve, 50))
})

test('each world cookie gets a separate world', async () => {
  const path = '/api/v1/auth/staff/institutes'
  const asJourney = { headers: { cookie: 'theme=dark; standin-world=journey' } }
  // This request has no world cookie, so the fault is set in the shared world. The journey world
  // must still answer 200.
  await send('/dev/faults', json({ path, status: 500 }))
  expect((await send(path, asJourney)).status).toBe(200)
  expect((await send(path)).status).toBe(500)
})

test('the change feed shares the port, and rejects clients that are not signed in', async () => {
  const socket = new WebSocket(`ws://${host()}/realtime/v1/websocket?apikey=any&vsn=2.0.0`)
  await once(socket, 'open')
  // Takes the next message as the reply, so ask one question at a time.
  const ask = async (...message: unknown[]) => {
    socket.send(JSON.stringify(message))
    return JSON.parse(String((await once(socket, 'message'))[0])) as unknown[]
  }
  expect(await ask(null, '1', 'phoenix', 'heartbeat', {})).toEqual([
    null,
    '1',
    'phoenix',
    'phx_reply',
    { status: 'ok', response: {} },
  ])
  const rows = { event: '*', schema: 'public', table: 'stop', filter: 'institute_id=eq.any' }
  const join = await ask('2', '2', 'realtime:stops', 'phx_join', { config: { postgres_changes: [rows] } })
  // The socket opens without a sign-in. The refusal comes on joining, as the last item of the
  // reply, because the join carries no access token.
  expect(join.at(-1)).toMatchObject({ status: 'error' })
  socket.close()
})
