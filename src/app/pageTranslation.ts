/**
 * Chrome translates a page by putting a `<font>` element in the place of each text, often seconds after it has read the
 * text. React does not notice: it writes new figures into the old text, which nobody sees any more, and fails when it
 * removes that text. So React's texts are put back before React touches them, and replaced by new copies afterwards.
 * Chrome translates the copies, and a late translation of an old text no longer finds that text on the page.
 */
export function followPageTranslation() {
  const observer = new MutationObserver(readChanges)
  /** The copy or translation that the page last showed in place of a text of React. */
  const standIns = new WeakMap<Node, Node>()
  /** The reverse: a translation may stand for several texts. */
  const originals = new WeakMap<Node, Node[]>()
  /** Elements whose texts changed before the first translation arrived, when Chrome may already have read them. */
  const changedEarly = new WeakSet<Node>()
  /** Elements to which React is writing. */
  const changing = new Set<Node>()
  let isTranslated = false

  function readChanges(changes: MutationRecord[]) {
    const outdated = new Set<Node>()
    for (const { target, removedNodes, addedNodes, previousSibling, nextSibling } of changes) {
      // Also when Chrome puts the copies back, to show the page in English again.
      for (const node of addedNodes) for (const text of originals.get(node) ?? []) standIns.set(text, node)
      const [text] = removedNodes
      const fonts = [addedNodes[0], previousSibling, nextSibling].filter((node) => node?.nodeName === 'FONT')
      // Chrome may also join a text to the translation before it.
      const translation = fonts.find((font) => !originals.has(font!)) ?? fonts[0]
      if (text?.nodeType !== Node.TEXT_NODE || !translation) {
        if (!isTranslated) changedEarly.add(target.nodeType === Node.TEXT_NODE ? (target.parentNode ?? target) : target)
        continue
      }
      const texts = originals.get(text) ?? [text]
      for (const original of texts) standIns.set(original, translation)
      originals.set(translation, [...(originals.get(translation) ?? []), ...texts])
      if (changedEarly.has(target)) outdated.add(target)
      // Only now, so that pages in English are not slowed down.
      if (!isTranslated) guardTexts()
      isTranslated = true
    }
    outdated.forEach(putBack)
  }

  /** Puts back all texts of an element, because Chrome may have moved words from one to the other. */
  function putBack(parent: Node) {
    if (changing.has(parent)) return
    changedEarly.delete(parent)
    for (const child of Array.from(parent.childNodes)) {
      const texts = originals.get(child)
      if (texts) child.replaceWith(...texts)
    }
    if (!parent.isConnected) return
    if (!changing.size) queueMicrotask(showCopies)
    changing.add(parent)
  }

  function showCopies() {
    for (const parent of changing) {
      for (const text of Array.from(parent.childNodes)) {
        if (text.nodeType !== Node.TEXT_NODE) continue
        const copy = text.cloneNode()
        originals.set(copy, [text])
        text.replaceWith(copy)
      }
    }
    changing.clear()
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
        if (kind === 'value') putBack(this)
        for (const node of kind === 'value' ? given : [this]) {
          const parent = node instanceof Node && (node.parentNode ?? standIns.get(node)?.parentNode)
          if (parent) putBack(parent)
        }
        // React looks up an element's only text on the page, and so may have found its copy.
        return write.apply((kind === 'set' && originals.get(this)?.[0]) || this, given)
      },
    })
  }

  observer.observe(document.body, { childList: true, characterData: true, subtree: true })
}
