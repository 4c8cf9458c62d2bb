/*
 * Renders a list whose Accept buttons remove their own row and drives it with real key presses, to
 * check where `keepLostFocus` puts the focus once the pressed button is gone. The clock stands
 * still unless the test moves it, so the moment in which repeated keys are blocked lasts exactly
 * as long as the test wants.
 */
import { createMemoryHistory, createRootRoute, createRouter } from '@tanstack/react-router'
import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { STILL_MS } from '../kit/lists/useMovedRows.ts'
import { keepLostFocus } from './lostFocus.ts'

function Requests() {
  const [names, setNames] = useState(['Asha', 'Bina', 'Chitra'])
  return (
    <main>
      <button type="button">New request</button>
      <ul style={{ paddingTop: '200vh' }}>
        {names.map((name) => (
          <li key={name}>
            <button type="button">Open {name}</button>
            <button type="button" onClick={() => setNames(names.filter((other) => other !== name))}>
              Accept {name}
            </button>
          </li>
        ))}
      </ul>
    </main>
  )
}

// Bina's row goes and Chitra moves up to its index 1, so Chitra is next. After Chitra nothing is
// left at index 1, so the search turns back to Asha.
test('accepting a request by keyboard focuses the next one, and after the last the previous one', async () => {
  // A fake clock, because a slow machine may take longer for the second press than the keys are blocked.
  let now = performance.now()
  const clock = vi.spyOn(performance, 'now').mockImplementation(() => now)
  const { container } = await render(<Requests />)
  const router = createRouter({ routeTree: createRootRoute(), history: createMemoryHistory() })
  // Must run before the button is focused, because the place is recorded by a `focusin` listener.
  keepLostFocus(container.querySelector('main')!, router)
  const accept = (name: string) => page.getByRole('button', { name: `Accept ${name}` })
  ;(accept('Bina').element() as HTMLElement).focus()
  await userEvent.keyboard('{Enter}')
  await expect.element(accept('Chitra')).toHaveFocus()
  // An impatient second press is ignored.
  await userEvent.keyboard('{Enter}')
  await expect.element(accept('Chitra')).toHaveFocus()
  const goOn = async () => {
    // One millisecond beyond the hold, since keys are still blocked when the clock equals its end.
    now += STILL_MS + 1
    await userEvent.keyboard('{Enter}')
  }
  await goOn()
  await expect.element(accept('Asha')).toHaveFocus()
  await goOn()
  const above = page.getByRole('button', { name: 'New request' })
  await expect.element(above).toHaveFocus()
  // The list's padding of two screen heights separates this button from the rows, so it is in view
  // only if focusing it also scrolled.
  await expect.element(above).toBeInViewport()
  clock.mockRestore()
})
