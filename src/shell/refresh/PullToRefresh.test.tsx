import { useRef } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { getDataRefreshGeneration } from '../../core/refresh/dataRefresh.ts'
import { PullToRefresh } from './PullToRefresh.tsx'

function ScrollArea() {
  const area = useRef<HTMLElement>(null)
  return (
    <main ref={area} style={{ blockSize: 200, overflow: 'auto' }}>
      <PullToRefresh scrollRef={area} enabled>
        <div role="list" style={{ blockSize: 100, overflow: 'auto' }}>
          <p style={{ blockSize: 900 }}>Rows</p>
        </div>
        <p style={{ blockSize: 900 }}>More</p>
      </PullToRefresh>
    </main>
  )
}

async function openArea() {
  const screen = await render(<ScrollArea />)
  const area = screen.getByRole('main').element()
  const list = screen.getByRole('list').element()
  /** Returns whether the page may still scroll. */
  const touch = (type: string, clientY?: number) => {
    const touches = clientY === undefined ? [] : [new Touch({ identifier: 1, target: list, clientY })]
    return list.dispatchEvent(new TouchEvent(type, { touches, cancelable: true, bubbles: true }))
  }
  return { screen, area, list, touch }
}

test.each([
  ['too short a pull', 100, 'Pull to update', 0],
  ['a long pull', 170, 'Release to update', 1],
])('%s', async (_, travel, text, refreshes) => {
  const before = getDataRefreshGeneration()
  const { screen, touch } = await openArea()
  touch('touchstart', 10)
  expect(touch('touchmove', 10 + travel)).toBe(false)
  await expect.element(screen.getByText(text)).toBeVisible()
  touch('touchend')
  expect(getDataRefreshGeneration() - before).toBe(refreshes)
})

test.each(['area', 'list'] as const)('a pull while the %s is scrolled down only scrolls', async (scrolled) => {
  const { screen, touch, ...areas } = await openArea()
  areas[scrolled].scrollTop = 40
  touch('touchstart', 10)
  areas[scrolled].scrollTop = 0
  expect(touch('touchmove', 180)).toBe(true)
  expect(screen.getByText('Release to update').query()).toBeNull()
})
