import { Download } from 'lucide-react'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Button, type ButtonSize } from './Button.tsx'

test.each<[ButtonSize, string]>([
  ['sm', 'text'],
  ['md', 'text'],
  ['lg', 'text'],
  ['md', 'icon'],
])('a button of size %s with %s is as wide while it loads', async (size, content) => {
  await page.viewport(1000, 700)
  const button = (loading: boolean) => (
    <Button size={size} loading={loading}>
      {content === 'icon' && <Download aria-hidden />} Export
    </Button>
  )
  await render(
    <>
      {button(false)} {button(true)}
    </>,
  )
  const [resting, loading] = page
    .getByRole('button')
    .elements()
    .map((element) => element.getBoundingClientRect().width)
  expect(loading).toBeCloseTo(resting!, 1)
})
