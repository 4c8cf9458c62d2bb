// Saves screenshots of the given pages, or of all pages, at three widths in both themes, on one sheet for each page.
//   npm run shots -- /students /fees        AS=ravi.das npm run shots -- /student-attendance
import { mkdirSync, readFileSync } from 'node:fs'
import { chromium, expect } from '@playwright/test'
import { launchOptions } from './browser.mjs'
import { signIn } from './sign-in.mjs'
import { buildStandin, previewStandin } from './standin-build.mjs'

const WIDTHS = [390, 820, 1440]
const HEIGHT = 900
const folder = 'shots'

const routes = readFileSync('src/app/routes.tsx', 'utf8')
const all = [...routes.matchAll(/(?:path: |page\()\s*'(\/[a-z-]*)'/g)].map((match) => match[1])
const asked = process.argv.slice(2).map((path) => path.replace(/^\/?/, '/'))
const pages = asked.length ? asked : [...new Set(all)]

mkdirSync(folder, { recursive: true })
if (!process.env.SKIP_BUILD) await buildStandin()
const server = await previewStandin(47_400)
const origin = server.resolvedUrls.local[0].replace(/\/$/, '')
const browser = await chromium.launch(launchOptions)

const context = await browser.newContext({ baseURL: origin, viewport: { width: 1440, height: HEIGHT } })
if (process.env.AS !== 'nobody') {
  await signIn(await context.newPage(), process.env.AS ?? 'vidya.hegde')
}
const state = await context.storageState()
await context.close()

async function shoot(path, width, theme) {
  const context = await browser.newContext({ viewport: { width, height: HEIGHT }, storageState: state })
  await context.addInitScript((mode) => localStorage.setItem('velmora-theme', mode), theme)
  const page = await context.newPage()
  const problems = []
  page.on('pageerror', (error) => problems.push(error.message))
  page.on('console', (message) => message.type() === 'error' && problems.push(message.text()))
  await page.goto(origin + path, { timeout: 90_000 })
  await page.waitForLoadState('networkidle').catch(() => {})
  await page
    .locator('h1')
    .first()
    .waitFor({ timeout: 20_000 })
    .catch(() => {})
  // Wait until the page and its lists have loaded.
  await expect(page.locator('.tv-guard, .skeleton:visible'))
    .toHaveCount(0, { timeout: 20_000 })
    .catch(() => {})
  await page.waitForTimeout(400)
  const image = await page.screenshot()
  const wide = await page.evaluate(() => document.documentElement.scrollWidth > window.innerWidth)
  if (wide) problems.push('the page is wider than the window')
  for (const problem of new Set(problems)) console.log(`  ${path} at ${width} px, ${theme}: ${problem}`)
  await context.close()
  return `<img src="data:image/png;base64,${image.toString('base64')}" />`
}

for (const path of pages) {
  const sizes = ['light', 'dark'].flatMap((theme) => WIDTHS.map((width) => [width, theme]))
  const images = await Promise.all(sizes.map(([width, theme]) => shoot(path, width, theme)))
  const sheet = await browser.newPage({
    viewport: { width: WIDTHS.reduce((sum, width) => sum + width + 20, 20), height: 800 },
  })
  await sheet.setContent(
    `<style>body{margin:20px;display:flex;flex-wrap:wrap;gap:20px 19px;background:#888}img{display:block}</style>${images.join('')}`,
  )
  const file = `${folder}/${path.slice(1).replaceAll(/\W+/g, '-') || 'home'}.png`
  await sheet.screenshot({ path: file, fullPage: true })
  await sheet.close()
  console.log(file)
}
await browser.close()
await server.close()
process.exit(0)
