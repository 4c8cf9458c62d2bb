import { expect, test, vi } from 'vitest'
import { printDocument } from './printDocument.ts'

const receipt = (student: string) => ({
  thing: 'receipt',
  title: 'R-17 </title><script>alert(1)</script>',
  content: <p>{student}</p>,
})

test('texts are printed as they are, whatever characters they contain', async () => {
  const frame = document.body.appendChild(document.createElement('iframe'))
  const view = frame.contentWindow!
  const print = vi.spyOn(view, 'print').mockReturnValue()
  vi.spyOn(window, 'open').mockReturnValueOnce(view)
  const name = 'Asha <img src=x onerror=alert(1)> & Sons'
  printDocument(receipt(name))
  await expect.poll(() => print).toHaveBeenCalledOnce()
  expect(view.document.body.innerText.trim()).toBe(name)
  expect(view.document.title).toBe(receipt(name).title)
  expect(view.document.querySelectorAll('img, script')).toHaveLength(0)
})

test('a blocked window causes an error that says what to do', () => {
  vi.spyOn(window, 'open').mockReturnValueOnce(null)
  expect(() => printDocument(receipt('Asha'))).toThrow('Pop-up blocked — allow pop-ups to print the receipt')
})
