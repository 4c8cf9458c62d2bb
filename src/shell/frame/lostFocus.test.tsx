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
      <ul>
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

test('who accepts a request by key goes on with the next, and after the last one with the one before', async () => {
  // Else a busy machine may need longer for the second press than it is held back.
  let now = performance.now()
  const clock = vi.spyOn(performance, 'now').mockImplementation(() => now)
  const { container } = await render(<Requests />)
  const router = createRouter({ routeTree: createRootRoute(), history: createMemoryHistory() })
  keepLostFocus(container.querySelector('main')!, router)
  const accept = (name: string) => page.getByRole('button', { name: `Accept ${name}` })
  ;(accept('Bina').element() as HTMLElement).focus()
  await userEvent.keyboard('{Enter}')
  await expect.element(accept('Chitra')).toHaveFocus()
  // An impatient second press decides nothing.
  await userEvent.keyboard('{Enter}')
  await expect.element(accept('Chitra')).toHaveFocus()
  const goOn = async () => {
    now += STILL_MS + 1
    await userEvent.keyboard('{Enter}')
  }
  await goOn()
  await expect.element(accept('Asha')).toHaveFocus()
  await goOn()
  await expect.element(page.getByRole('button', { name: 'New request' })).toHaveFocus()
  clock.mockRestore()
})
