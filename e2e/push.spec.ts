/*
 * Delivers push messages to a real service worker through the DevTools protocol and checks which
 * notifications the browser then shows. A small local server hands out the bundled worker and an
 * almost empty page, which gives the worker an origin to register on. The test registers the
 * worker once and sends its messages to that one registration, one after the other.
 */
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect } from '@playwright/test'
import { bundlePushWorker } from '../build/push-worker-plugin.ts'
import { launchOptions } from '../scripts/browser.mjs'
import { test } from './support.ts'

// Build a separate worker, because the stand-in's build has no cloud project and its worker does nothing.
const WORKER = 'push-worker.js'
const settings = {
  VITE_CLOUD_API_KEY: 'key',
  VITE_CLOUD_APP_ID: '1:1:web:1',
  VITE_CLOUD_PROJECT_ID: 'project',
  VITE_CLOUD_SENDER_ID: '1',
}
let server: Server
let origin: string

// Use the full browser, because the headless one does not show notifications.
test.use({ launchOptions })

test.beforeAll(async () => {
  const script = await bundlePushWorker('src/sw/push-worker.ts', WORKER, settings)
  server = createServer((request, response) => {
    // Browsers refuse to register a service worker whose script is not served with a JavaScript
    // type. Any other path gets the page.
    const isWorker = request.url === `/${WORKER}`
    response.setHeader('content-type', isWorker ? 'text/javascript' : 'text/html')
    response.end(isWorker ? script : '<!doctype html><title>Page</title>')
  })
  // Port 0 lets the system pick a free port, so the origin can only be read once the server
  // listens.
  await new Promise<void>((resolve) => server.listen(0, resolve))
  origin = `http://localhost:${(server.address() as AddressInfo).port}`
})

test.afterAll(() => server.close())

test('a push that arrives while no page is open shows one system notification', async ({ browser }) => {
  const context = await browser.newContext({ permissions: ['notifications'] })
  const page = await context.newPage()
  await page.goto(origin)
  const cdp = await context.newCDPSession(page)
  const registered = new Promise<string>((resolve) => {
    // This listener is in place before `ServiceWorker.enable` starts the events. Updates with an
    // empty list are skipped.
    cdp.on('ServiceWorker.workerRegistrationUpdated', ({ registrations: [first] }) => {
      if (first) resolve(first.registrationId)
    })
  })
  await cdp.send('ServiceWorker.enable')
  await page.evaluate(async (worker) => {
    await navigator.serviceWorker.register(worker)
    await navigator.serviceWorker.ready
  }, `/${WORKER}`)
  const registrationId = await registered
  const service = 'pushMessaging' as const
  await cdp.send('BackgroundService.startObserving', { service })
  await cdp.send('BackgroundService.setRecording', { service, shouldRecord: true })

  async function shownAfter(message: object) {
    // Leaving the origin closes its only page, so the worker handles the push alone. The way back
    // is needed because the notifications are read through the page.
    await page.goto('about:blank')
    const data = JSON.stringify({ from: '1', fcmMessageId: '1', ...message })
    const handled = new Promise<void>((resolve) => {
      cdp.on('BackgroundService.backgroundServiceEventReceived', ({ backgroundServiceEvent: { eventName } }) => {
        if (eventName === 'Push event completed') resolve()
      })
    })
    await cdp.send('ServiceWorker.deliverPushMessage', { origin, registrationId, data })
    await handled
    await page.goto(origin)
    return page.evaluate(async () => {
      const shown = await (await navigator.serviceWorker.ready).getNotifications()
      // Closing them lets the next message start from zero. Otherwise the length of 1 expected
      // below would also count older ones.
      for (const notification of shown) notification.close()
      return shown.map(({ title, body }) => ({ title, body }))
    })
  }

  expect(await shownAfter({ data: { title: 'Bus 4 is late', body: 'Ten minutes' } })).toEqual([
    { title: 'Bus 4 is late', body: 'Ten minutes' },
  ])
  expect(await shownAfter({ data: { href: '/fees' } })).toEqual([{ title: 'Tavrin', body: '' }])
  // The messaging client itself shows messages with a `notification`, so the worker must not show them again.
  expect(await shownAfter({ notification: { title: 'Fee due', body: 'Today' } })).toHaveLength(1)
})
