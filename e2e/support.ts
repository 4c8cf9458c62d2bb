import { type Browser, expect, type Page, test as base } from '@playwright/test'
import { settings, signIn } from '../scripts/sign-in.mjs'

export const secrets = { password: settings.STAND_IN_PASSWORD ?? '', pin: settings.STAND_IN_PIN ?? '' }

/** Opens a page as an account of the stand-in: the part before "@neemgrove.example", or a whole address. */
export async function openAs(browser: Browser, baseURL: string, account: string, path = '/') {
  const context = await browser.newContext({ baseURL })
  await signIn(context, baseURL, account)
  const page = await context.newPage()
  await page.goto(path)
  return page
}

export const test = base

/** Fails on every finding of axe that keeps somebody from using the page. */
export async function expectAccessible(page: Page) {
  await page.addScriptTag({ path: 'node_modules/axe-core/axe.min.js' })
  const findings = await page.evaluate(async () => {
    // Colours count once the entrance is over.
    const entrances = document.getAnimations().filter(({ effect }) => effect?.getComputedTiming().endTime !== Infinity)
    await Promise.allSettled(entrances.map(({ finished }) => finished))
    const { violations } = await (window as unknown as { axe: typeof import('axe-core') }).axe.run()
    return violations
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .map(({ id, nodes }) => `${id}: ${nodes.map((node) => node.target.join(' ')).join(', ')}`)
  })
  expect(findings).toEqual([])
}
