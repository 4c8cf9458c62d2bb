import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { attachWheelChaining } from './wheelChaining.ts'

test('the wheel moves the container once the list inside it has reached its end', async () => {
  await render(
    <div ref={attachWheelChaining} id="outer" style={{ height: 200, overflow: 'auto' }}>
      <div id="inner" style={{ height: 100, overflow: 'auto' }}>
        <div style={{ height: 300 }} />
      </div>
      <div style={{ height: 500 }} />
    </div>,
  )
  const outer = document.querySelector<HTMLElement>('#outer')!
  const inner = document.querySelector<HTMLElement>('#inner')!
  const turn = (deltaY: number) =>
    inner.dispatchEvent(new WheelEvent('wheel', { deltaY, bubbles: true, cancelable: true }))

  expect(turn(60)).toBe(true)
  expect(outer.scrollTop).toBe(0)

  inner.scrollTop = 200
  expect(turn(60)).toBe(false)
  expect(outer.scrollTop).toBe(60)
})
