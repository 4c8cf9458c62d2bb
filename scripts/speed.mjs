// Measures how long users wait, on a production build against the stand-in, and prints the times beside our limits.
//   npm run speed            RUNS=9 for steadier figures on a busy machine, ONLY=change for lines containing "change"
import { chromium } from '@playwright/test'
import { launchOptions } from './browser.mjs'
import { signIn } from './sign-in.mjs'
import { buildStandin, previewStandin } from './standin-build.mjs'

const RUNS = Number(process.env.RUNS ?? 5)
const ACCOUNT = 'vidya.hegde'
const OFFICE = { viewport: { width: 1440, height: 900 } }
const PHONE = { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true }
/** "Fast 4G", as the developer tools of the browser define it. */
const FAST_4G = { offline: false, latency: 165, downloadThroughput: 1_012_500, uploadThroughput: 168_750 }
const SLOWED = 4
/**
 * Links that a user might click in turn, with their menu sections: lists, a record, Home, and the page with the most
 * charts.
 */
const WAY = [
  ['People', '.tv-sidebar a[href="/students"]'],
  ['People', '[data-row]'],
  ['People', '.tv-sidebar a[href="/teachers"]'],
  ['People', '.tv-sidebar a[href="/parents"]'],
  ['Intelligence', '.tv-sidebar a[href="/"]'],
  ['Intelligence', '.tv-sidebar a[href="/analytics"]'],
]
/** Six pages, by menu section. */
const MENU = { People: ['/students', '/teachers', '/parents'], Academics: ['/classes', '/enrollments', '/timetable'] }

if (!process.env.SKIP_BUILD) await buildStandin()
const server = await previewStandin(47_500)
const origin = server.resolvedUrls.local[0].replace(/\/$/, '')
// Turn off lazy source positions. Otherwise browser automation makes the browser parse the code again at the first
// error object or request, which never happens to real users.
const browser = await chromium.launch({
  ...launchOptions,
  args: [...launchOptions.args, '--js-flags=--no-enable-lazy-source-positions'],
})

const signedIn = await browser.newContext({ baseURL: origin })
const first = await signedIn.newPage()
await signIn(first, ACCOUNT)
// Open Home once, so that the saved storage includes the user. The measured visits start with it, but with an empty
// cache.
await first.goto(origin)
await first.getByRole('navigation', { name: 'Main navigation' }).waitFor()
await first.waitForLoadState('networkidle')
const session = await signedIn.storageState()
await signedIn.close()

/** Runs in the page: helpers shared by the measurements. */
function installProbe() {
  const heading = () => document.querySelector('#main-content h1')?.textContent
  const onScreen = {
    signIn: () => document.querySelector('.tv-institute-picker__button:enabled'),
    page: (before) =>
      heading() && heading() !== before && !document.querySelector('#main-content :is(.skeleton, [aria-busy="true"])'),
  }
  /** Resolves once the element is painted and the page can respond to a click. */
  const shown = (what, before) =>
    new Promise((resolve) => {
      const look = () => {
        // An element that exists when a frame begins is painted when the frame ends.
        if (onScreen[what](before)) setTimeout(() => resolve(performance.now()))
        else requestAnimationFrame(look)
      }
      requestAnimationFrame(look)
    })
  const open = async (selector) => {
    const before = heading()
    const start = performance.now()
    const link = document.querySelector(selector)
    // A real click also focuses the link.
    link.focus()
    link.click()
    return (await shown('page', before)) - start
  }
  window.probe = { shown, open }
}

/** Opens a page in a new browser context with an empty cache. */
async function visit(path, { device = OFFICE, slowed = 1, network, storageState } = {}) {
  const context = await browser.newContext({ ...device, storageState })
  await context.addInitScript(installProbe)
  const page = await context.newPage()
  const cdp = await context.newCDPSession(page)
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: slowed })
  if (network) {
    await cdp.send('Network.enable')
    await cdp.send('Network.emulateNetworkConditions', network)
  }
  await page.goto(origin + path, { waitUntil: 'commit' })
  return { page, cdp, close: () => context.close() }
}

async function start(path, what, storageState) {
  const { page, close } = await visit(path, { device: PHONE, slowed: SLOWED, network: FAST_4G, storageState })
  const time = await page.evaluate((thing) => window.probe.shown(thing), what)
  await close()
  return time
}

const open = (page, selector) => page.evaluate((target) => window.probe.open(target), selector)

async function unfold(page, section) {
  const head = page.getByRole('navigation').getByRole('button', { name: section })
  if ((await head.getAttribute('aria-expanded')) !== 'true') await head.click()
}

/**
 * Times page changes by click, without hovering first, which would start loading the page. With `visits` = 2, returns
 * the times of the second visits.
 */
async function changePages(slowed, visits = 1) {
  const { page, close } = await visit('/photos', { slowed, storageState: session })
  await page.evaluate(() => window.probe.shown('page'))
  await page.waitForTimeout(1000)
  const times = []
  for (const [section, target] of Array(visits).fill(WAY).flat()) {
    await unfold(page, section)
    times.push(await open(page, target))
    // Users stay on a page for a moment before the next click.
    await page.waitForTimeout(500)
  }
  await close()
  return times.slice(-WAY.length)
}

async function scrollDirectory() {
  const { page, close } = await visit('/students', { slowed: SLOWED, storageState: session })
  await page.evaluate(() => window.probe.shown('page'))
  await page.waitForTimeout(1000)
  await page.evaluate(() => {
    let last = performance.now()
    window.longestFrame = 0
    const frame = (now) => {
      window.longestFrame = Math.max(window.longestFrame, now - last)
      last = now
      requestAnimationFrame(frame)
    }
    requestAnimationFrame(frame)
  })
  await page.mouse.move(800, 600)
  for (let turn = 0; turn < 60; turn++) {
    await page.mouse.wheel(0, 300)
    await page.waitForTimeout(16)
  }
  const longest = await page.evaluate(() => window.longestFrame)
  await close()
  return longest
}

async function heapAfterPages() {
  const { page, cdp, close } = await visit('/', { storageState: session })
  await page.evaluate(() => window.probe.shown('page'))
  for (let round = 0; round < 2; round++) {
    for (const [section, paths] of Object.entries(MENU)) {
      await unfold(page, section)
      for (const path of paths) await open(page, `.tv-sidebar a[href="${path}"]`)
    }
  }
  await cdp.send('HeapProfiler.collectGarbage')
  const { usedSize } = await cdp.send('Runtime.getHeapUsage')
  await close()
  return usedSize / 1e6
}

const median = (values) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)]

async function measure(what, unit, limit, sample) {
  if (!what.includes(process.env.ONLY ?? '')) return
  const values = []
  for (let run = 0; run < RUNS; run++) values.push(...[await sample()].flat())
  const value = median(values)
  const figure = `${value < 100 ? value.toFixed(1) : Math.round(value)} ${unit}`
  const range = `${Math.round(values[0])} to ${Math.round(values.at(-1))}`
  console.log(
    `${value < limit ? ' ' : '!'} ${what.padEnd(52)}${figure.padStart(9)}${`< ${limit}`.padStart(8)}   ${range}`,
  )
}

console.log(`${' '.repeat(54)}${'median'.padStart(9)}${'limit'.padStart(8)}   range`)
await measure('Sign-in page usable, phone, fresh profile', 'ms', 1000, () => start('/login', 'signIn'))
await measure('Home with its data, phone, fresh profile', 'ms', 1500, () => start('/', 'page', session))
await measure('Page change with data, office computer', 'ms', 80, () => changePages(1))
await measure('Page change with data, slowed processor', 'ms', 270, () => changePages(SLOWED))
await measure('Page change, seen before, office computer', 'ms', 40, () => changePages(1, 2))
await measure('Page change, seen before, slowed processor', 'ms', 140, () => changePages(SLOWED, 2))
await measure('List of 1,200 people shown, office computer', 'ms', 100, async () => (await changePages(1))[0])
await measure('Longest frame while scrolling it, slowed processor', 'ms', 34, scrollDirectory)
await measure('Heap after six pages, twice', 'MB', 10, heapAfterPages)
await browser.close()
await server.close()
process.exit(0)
