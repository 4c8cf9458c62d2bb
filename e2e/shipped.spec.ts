import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from '@playwright/test'
import { standinBuild } from '../scripts/standin-build.mjs'
import { DEMO_PORTAL_ACCOUNTS } from '../src/demo/people/portalAccounts.ts'

test('the built application holds no view and no password of the preview page', () => {
  const folder = `${standinBuild}/assets`
  const files = readdirSync(folder).filter((name) => /\.(js|css)$/.test(name))
  const shipped = files.map((name) => readFileSync(`${folder}/${name}`, 'utf8')).join('\n')
  const passwords = DEMO_PORTAL_ACCOUNTS.map(({ password }) => password)
  // "tv-demo-" is the CSS class prefix of the preview page, which must not be shipped. "tv-page-" is on every page, so
  // finding it shows that the search works.
  const found = [...passwords, 'tv-demo-', 'tv-page-'].filter((text) => shipped.includes(text))
  expect(found).toEqual(['tv-page-'])
})
