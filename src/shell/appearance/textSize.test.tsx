import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { readTextScale } from './textScale.ts'
import { TextScaleProvider, TextSizeControl } from './textSize.tsx'

const KEY = 'tavrin.text-scale.v1'
const LEGACY_KEY = 'ovk_text_size'

afterEach(() => {
  vi.restoreAllMocks()
  localStorage.clear()
})

const rootFontSize = () => getComputedStyle(document.documentElement).fontSize
const openControl = () =>
  render(
    <TextScaleProvider>
      <TextSizeControl />
    </TextScaleProvider>,
  )

test.each([
  ['nothing', {}, 'default'],
  ['a size', { [KEY]: 'small', [LEGACY_KEY]: 'xxl' }, 'small'],
  ['an unknown word beside a legacy size', { [KEY]: 'medium', [LEGACY_KEY]: 'lg' }, 'large'],
])('with %s stored', (_, stored, scale) => {
  for (const [key, value] of Object.entries(stored)) localStorage.setItem(key, value)
  expect(readTextScale()).toBe(scale)
})

test('a chosen size scales the page and takes the place of the legacy one', async () => {
  localStorage.setItem(LEGACY_KEY, 'xxl')
  const screen = await openControl()
  expect(rootFontSize()).toBe('20px')

  const large = screen.getByRole('button', { name: 'Large', exact: true })
  await large.click()
  await expect.element(large).toHaveAttribute('aria-pressed', 'true')
  expect(rootFontSize()).toBe('18px')
  expect([localStorage.getItem(KEY), localStorage.getItem(LEGACY_KEY)]).toEqual(['large', null])
})

test('a size that the device cannot store is not applied', async () => {
  const screen = await openControl()
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  await screen.getByRole('button', { name: 'Small' }).click()
  await expect.element(screen.getByRole('button', { name: 'Default' })).toHaveAttribute('aria-pressed', 'true')
  expect(rootFontSize()).toBe('16px')
})
