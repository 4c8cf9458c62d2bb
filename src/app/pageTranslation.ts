/** A translation arrives within this time after Chrome has read the text. */
const TRANSLATION_MS = 1500

/**
 * Chrome translates a page by putting a `<font>` element in the place of each text. React does not notice: it writes new
 * figures into the old text, which nobody sees any more, and fails when it removes that text. So the old texts are put
 * back before React touches them, and Chrome translates them anew.
 */
export function followPageTranslation() {
  const observer = new MutationObserver(readChanges)
  const translations = new WeakMap<Node, Node>()
  const originals = new WeakMap<Node, Node[]>()
  const changedAt = new WeakMap<Node, number>()
  let isTranslated = false

  function readChanges(changes: MutationRecord[]) {
    for (const { type, target, removedNodes, addedNodes, previousSibling, nextSibling } of changes) {
      if (type === 'characterData') changedAt.set(target, performance.now())
      const [text] = removedNodes
      if (text?.nodeType !== Node.TEXT_NODE) continue
      const fonts = [addedNodes[0], previousSibling, nextSibling].filter((node) => node?.nodeName === 'FONT')
      // Chrome may also join a text to the translation before it.
      const translation = fonts.find((font) => !originals.has(font!)) ?? fonts[0]
      if (!translation) continue
      translations.set(text, translation)
      originals.set(translation, [...(originals.get(translation) ?? []), text])
      // Chrome may have read the text before its last change, and would go on showing an old figure.
      const isOutdated = performance.now() - (changedAt.get(text) ?? -Infinity) < TRANSLATION_MS
      if (isOutdated) setTimeout(() => putBack(text), TRANSLATION_MS)
      // Only now, so that pages in English are not slowed down.
      if (!isTranslated) guardTexts()
      isTranslated = true
    }
  }

  function putBack(text: Node) {
    const parent = translations.get(text)?.parentNode
    if (!parent || text.parentNode) return
    // Put back all texts beside it too, because Chrome may have moved words from one to the other.
    for (const child of Array.from(parent.children)) {
      const texts = originals.get(child)
      if (texts) child.replaceWith(...texts)
    }
  }

  function guardTexts() {
    guard('insertBefore', 'value')
    guard('appendChild', 'value')
    guard('removeChild', 'value')
    guard('nodeValue', 'set')
  }

  /** Changes a method or property with which React writes to the page. */
  function guard(name: keyof Node, kind: 'value' | 'set') {
    const own = Object.getOwnPropertyDescriptor(Node.prototype, name)
    const write = own?.[kind] as (this: Node, ...given: unknown[]) => unknown
    Object.defineProperty(Node.prototype, name, {
      ...own,
      [kind](this: Node, ...given: unknown[]) {
        readChanges(observer.takeRecords())
        const isAwaitingTranslation = kind === 'set' && this.parentNode
        for (const node of [this, ...given]) if (node instanceof Node) putBack(node)
        const result = write.apply(this, given)
        // Ignore this change: a text that React removes beside a translated one must not come back with it.
        observer.takeRecords()
        if (isAwaitingTranslation) changedAt.set(this, performance.now())
        return result
      },
    })
  }

  observer.observe(document.body, { childList: true, characterData: true, subtree: true })
}
