/**
 * Chrome translates a page by putting a `<font>` element in the place of each text. React does not notice: it writes new
 * figures into the old text, which nobody sees any more, and fails when it removes that text. So the old texts are put
 * back before React touches them, and Chrome translates them anew.
 */
export function followPageTranslation() {
  const observer = new MutationObserver(readChanges)
  const translations = new WeakMap<Node, ChildNode>()
  const originals = new WeakMap<Node, Node>()
  let isTranslated = false

  function readChanges(changes: MutationRecord[]) {
    for (const { removedNodes, addedNodes, previousSibling, nextSibling } of changes) {
      const [text] = removedNodes
      if (text?.nodeType !== Node.TEXT_NODE) continue
      const translation = [addedNodes[0], previousSibling, nextSibling].find(
        (node) => node?.nodeName === 'FONT' && !originals.has(node),
      )
      if (!translation) continue
      translations.set(text, translation as ChildNode)
      originals.set(translation, text)
      // Only now, so that pages in English are not slowed down.
      if (!isTranslated) guardTexts()
      isTranslated = true
    }
  }

  function putBack(text: Node) {
    readChanges(observer.takeRecords())
    const parent = translations.get(text)?.parentNode
    if (!parent || text.parentNode) return
    // Put back all texts beside it too, because Chrome may have moved words from one to the other.
    for (const child of Array.from(parent.children)) {
      const original = originals.get(child)
      if (original) child.replaceWith(original)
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
        for (const node of [this, ...given]) if (node instanceof Node) putBack(node)
        return write.apply(this, given)
      },
    })
  }

  observer.observe(document.body, { childList: true, subtree: true })
}
