import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { VirtualizedDirectoryList } from './VirtualizedDirectoryList.tsx'

const list = (count: number) => (
  <div>
    <style>{'.tv-directory { block-size: 480px; overflow-y: auto }'}</style>
    <VirtualizedDirectoryList
      items={Array.from({ length: count }, (_, index) => `Person ${index}`)}
      getKey={(name) => name}
      renderRow={(name) => name}
      footer={<p>That is everybody</p>}
    />
  </div>
)

test('only the people near the window are rendered, and a search shows its results at once', async () => {
  const screen = await render(list(1000))
  const area = document.querySelector('.tv-directory')!
  await expect.poll(() => page.getByRole('listitem').elements()).toHaveLength(23)
  expect(area.scrollHeight).toBeGreaterThan(72_000)

  area.scrollTop = 7200
  await expect.element(page.getByText('Person 92', { exact: true })).toBeInTheDocument()
  await expect.element(page.getByText('Person 91', { exact: true })).not.toBeInTheDocument()

  await screen.rerender(list(3))
  await expect.element(page.getByText('Person 0')).toBeVisible()
  await expect.element(page.getByText('That is everybody')).toBeVisible()
})
