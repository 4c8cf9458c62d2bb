import { Download } from 'lucide-react'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Button, type ButtonSize } from './Button.tsx'

test.each<ButtonSize>(['sm', 'md', 'lg'])('a button of size %s keeps its width while it loads', async (size) => {
  await page.viewport(1000, 700)
  const buttons = (loading: boolean) => (
    <>
      <Button size={size} loading={loading}>
        Save
      </Button>
      <Button size={size} loading={loading}>
        <Download aria-hidden /> Export
      </Button>
    </>
  )
  const { rerender } = await render(buttons(false))
  const widths = () =>
    page
      .getByRole('button')
      .elements()
      .map((button) => button.getBoundingClientRect().width)
  const before = widths()
  await rerender(buttons(true))
  widths().forEach((width, index) => expect(width).toBeCloseTo(before[index]!, 1))
})
