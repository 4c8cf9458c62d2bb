import { useState } from 'react'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Checkbox } from './Checkbox.tsx'

function Students() {
  const [ticked, setTicked] = useState(['Asha'])
  const names = ['Asha', 'Bina']
  return (
    <>
      <Checkbox
        label="All"
        checked={ticked.length === names.length || (ticked.length > 0 && 'some')}
        onChange={(isTicked) => setTicked(isTicked ? names : [])}
      />
      <output>{ticked.join()}</output>
    </>
  )
}

test('the box above some ticked rows ticks all, then none', async () => {
  await render(<Students />)
  const all = page.getByRole('checkbox', { name: 'All' })
  await expect.element(all).toBePartiallyChecked()
  await all.click()
  await expect.element(page.getByText('Asha,Bina')).toBeVisible()
  await expect.element(all).toBeChecked()
  await all.click()
  await expect.element(all).not.toBePartiallyChecked()
  await expect.element(all).not.toBeChecked()
})
