import { useState } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { followPageTranslation } from './pageTranslation.ts'

/** Replaces all texts as Chrome does, which may join neighbouring texts. */
function translate(root: Element, isJoined: boolean) {
  const walker = document.createTreeWalker(root, NodeFilter.SHOW_TEXT)
  const texts: Text[] = []
  while (walker.nextNode()) texts.push(walker.currentNode as Text)
  for (const text of texts) {
    const before = text.previousSibling
    const translation = isJoined && before?.nodeName === 'FONT' ? before : document.createElement('font')
    translation.textContent += text.data.toUpperCase()
    if (translation === before) text.remove()
    else text.replaceWith(translation)
  }
}

function Register() {
  const [absent, setAbsent] = useState(0)
  return (
    <button type="button" onClick={() => setAbsent(absent + 1)}>
      {absent < 2 && 'Draft: '}
      {absent} absent
      {absent === 1 && <b> today</b>} of 30
    </button>
  )
}

test.each([false, true])('a translated page shows new figures, and loses old texts (joined: %s)', async (isJoined) => {
  followPageTranslation()
  const { container } = await render(<Register />)
  const button = container.querySelector('button')!
  const shown: string[] = []
  for (let press = 0; press < 3; press++) {
    translate(button, isJoined)
    shown.push(button.innerText)
    button.click()
    await expect.poll(() => button.textContent.toLowerCase()).toContain(`${press + 1} absent`)
  }
  shown.push(button.innerText)
  expect(shown).toEqual(['DRAFT: 0 ABSENT OF 30', 'DRAFT: 1 ABSENT TODAY OF 30', '2 ABSENT OF 30', '3 absent of 30'])
})

test('a translation that arrives after its text has changed is made anew', async () => {
  followPageTranslation()
  const { container } = await render(<Register />)
  const button = container.querySelector('button')!
  const figure = button.childNodes[1] as Text
  button.click()
  await expect.poll(() => figure.data).toBe('1')
  const late = document.createElement('font')
  late.textContent = '0'
  figure.replaceWith(late)
  await expect.poll(() => button.textContent, { timeout: 5000 }).toContain('1 absent')
})
