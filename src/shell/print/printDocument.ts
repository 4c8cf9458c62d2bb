import type { ReactNode } from 'react'
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import paper from './paper.css?inline'

interface PrintedDocument {
  /** What the document is, such as "receipt", for the message when the browser opens no window. */
  thing: string
  /** The name under which the browser offers to save the document. */
  title: string
  /** Plain elements, styled by `paper.css`. They can't use the application's React contexts. */
  content: ReactNode
}

/** Opens a document in a small window and prints it. Call it right from the click, or the browser blocks the window. */
export function printDocument({ thing, title, content }: PrintedDocument) {
  const view = window.open('', '', 'popup,width=640,height=720')
  if (!view) throw new Error(`Pop-up blocked — allow pop-ups to print the ${thing}`)
  const page = view.document
  // Written with `document.write`, because one browser loads the blank page late and would replace content added
  // before.
  page.open()
  page.write('<!doctype html><html lang="en"><head><meta charset="utf-8"></head><body><main></main></body>')
  page.close()
  page.title = title
  // The window inherits the page's security policy, which allows no style element. A window accepts only style sheets
  // that were created in it.
  const sheet = new (view as Window & typeof globalThis).CSSStyleSheet()
  sheet.replaceSync(paper)
  page.adoptedStyleSheets = [sheet]
  const root = createRoot(page.querySelector('main')!)
  flushSync(() => root.render(content))
  void printWhenDrawn(view)
}

async function printWhenDrawn(view: Window) {
  // A picture that can't be loaded must not keep the rest from being printed.
  await Promise.allSettled(Array.from(view.document.images, (image) => image.decode()))
  if (view.closed) return
  view.focus()
  view.print()
}
