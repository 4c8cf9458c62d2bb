import { useState } from 'react'
import { beforeAll, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { followPageTranslation } from './pageTranslation.ts'

/**
 * Reads all texts as Chrome does. The returned function lets their translation arrive, which replaces the texts still
 * on the page and may join neighbours.
 */
function translate(root: Element, isJoined: boolean) {
  const walker = document.createTreeWalker(root, NodeFilter.SHOW_TEXT)
  const texts: { text: Text; translated: string }[] = []
  while (walker.nextNode()) {
    const text = walker.currentNode as Text
    if (!text.parentElement?.closest('font')) texts.push({ text, translated: text.data.toUpperCase() })
  }
  return () => {
    for (const { text, translated } of texts) {
      const before = text.previousSibling
      const translation = isJoined && before instanceof HTMLFontElement ? before : document.createElement('font')
      translation.append(translated)
      if (translation === before) text.remove()
      else text.replaceWith(translation)
    }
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

beforeAll(followPageTranslation)

test.each([false, true])('figures that change faster than their translation arrives (joined: %s)', async (isJoined) => {
  const { container } = await render(<Register />)
  const button = container.querySelector('button')!
  const late: (() => void)[] = []
  for (const figure of ['1', '2', '3']) {
    late.push(translate(button, isJoined))
    button.click()
    await expect.poll(() => button.innerText).toContain(`${figure} absent`)
  }
  for (const arrive of late) {
    arrive()
    await expect.poll(() => button.innerText).toBe('3 absent of 30')
  }
  translate(button, isJoined)()
  expect(button.innerText).toBe('3 ABSENT OF 30')
})

test.each([false, true])('a translated page shows new figures, and loses old texts (joined: %s)', async (isJoined) => {
  const { container } = await render(<Register />)
  const button = container.querySelector('button')!
  const shown: string[] = []
  for (let press = 0; press < 3; press++) {
    translate(button, isJoined)()
    shown.push(button.innerText)
    button.click()
    await expect.poll(() => button.textContent.toLowerCase()).toContain(`${press + 1} absent`)
  }
  shown.push(button.innerText)
  expect(shown).toEqual(['DRAFT: 0 ABSENT OF 30', 'DRAFT: 1 ABSENT TODAY OF 30', '2 ABSENT OF 30', '3 absent of 30'])
})

function Total() {
  const [absent, setAbsent] = useState(0)
  return (
    <button type="button" onClick={() => setAbsent(absent + 1)}>
      Absent: <b>{absent}</b>
    </button>
  )
}

test.each([false, true])('a figure that Chrome moves to another element of the sentence (late: %s)', async (isLate) => {
  const { container } = await render(<Total />)
  const button = container.querySelector('button')!
  const [label, figure] = [button.firstChild as Text, button.querySelector('b')!.firstChild as Text]
  const translate = () => {
    const [whole, empty] = [document.createElement('font'), document.createElement('font')]
    whole.append('ABSENT: 0')
    label.replaceWith(whole)
    figure.replaceWith(empty)
  }
  if (!isLate) translate()
  button.click()
  await expect.poll(() => button.innerText).toContain('1')
  if (isLate) translate()
  expect(button.innerText).toBe('Absent: 1')
})
