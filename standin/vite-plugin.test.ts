import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createServer, type ViteDevServer } from 'vite'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { testSecrets as secrets } from './testing.ts'
import { standinPlugin } from './vite-plugin.ts'

const root = mkdtempSync(join(tmpdir(), 'stand-in-'))
let server: ViteDevServer

async function start() {
  process.env.STAND_IN_PASSWORD = secrets.password
  process.env.STAND_IN_PIN = secrets.pin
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

function send(path: string, init?: RequestInit) {
  const address = server.httpServer!.address() as { port: number }
  return fetch(`http://127.0.0.1:${address.port}${path}`, init)
}

const json = (body: unknown) => ({
  method: 'POST',
  headers: { 'content-type': 'application/json' },
  body: JSON.stringify(body),
})

beforeAll(start)
afterAll(async () => {
  await server.close()
  rmSync(root, { recursive: true })
})

test('people stay signed in when the server restarts', async () => {
  const email = 'vidya.hegde@neemgrove.example'
  const answer = await send('/auth/v1/token?grant_type=password', json({ email, password: secrets.password }))
  const { access_token, refresh_token } = (await answer.json()) as Record<string, string>
  await server.close()
  await start()
  expect((await send('/api/v1/me', { headers: { authorization: `Bearer ${access_token}` } })).status).toBe(200)
  expect((await send('/auth/v1/token?grant_type=refresh_token', json({ refresh_token }))).status).toBe(200)
})

test('a dropped request gets no answer, and the next one does', async () => {
  const path = '/api/v1/auth/staff/institutes'
  await send('/dev/faults', json({ path, drop: true }))
  await expect(send(path)).rejects.toThrow(TypeError)
  expect((await send(path)).status).toBe(200)
})
