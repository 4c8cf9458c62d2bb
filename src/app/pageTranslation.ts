/** Elements within a sentence. */
const INLINE = 'a, abbr, b, code, em, i, kbd, label, small, span, strong, sub, sup, time'

/**
 * Chrome translates a page by putting a `<font>` element in the place of each text, often seconds after it has read the
 * text. React does not notice: it writes new figures into the old text, which nobody sees any more, and fails when it
 * removes that text. So React's texts are put back before React touches them, and replaced by new copies afterwards.
 * Chrome translates the copies, and a late translation of an old text no longer finds that text on the page.
 *
 * This is done for whole sentences, because Chrome moves words: of "Absent: <b>4</b>", it may leave the `<b>` empty and
 * show the 4 in the translation of "Absent: ".
 */
export function followPageTranslation() {
  const observer = new MutationObserver(readChanges)
  /** React's texts for which a copy or translation stands. A translation may stand for several. */
  const originals = new WeakMap<Node, Node[]>()
  /** The elements of these texts, which are not on the page themselves. */
  const parents = new WeakMap<Node, Element>()
  /** Sentences that changed before the first translation arrived, when Chrome may already have read them. */
  const changedEarly = new WeakSet<Node>()
  /** Sentences to which React is writing. */
  const changing = new Set<Node>()
  let isTranslated = false

  function readChanges(changes: MutationRecord[]) {
    const outdated = new Set<Node>()
    for (const { target, removedNodes, addedNodes, previousSibling, nextSibling } of changes) {
      const [text] = removedNodes
      const fonts = [addedNodes[0], previousSibling, nextSibling].filter((node) => node?.nodeName === 'FONT')
      // Chrome may also join a text to the translation before it.
      const translation = fonts.find((font) => !originals.has(font!)) ?? fonts[0]
      if (text?.nodeType !== Node.TEXT_NODE || !translation) {
        if (!isTranslated) changedEarly.add(sentenceOf(target))
        continue
      }
      const texts = originals.get(text) ?? [text]
      for (const original of texts) parents.set(original, target as Element)
      originals.set(translation, [...(originals.get(translation) ?? []), ...texts])
      if (changedEarly.has(sentenceOf(target))) outdated.add(target)
      // Only now, so that pages in English are not slowed down.
      if (!isTranslated) guardTexts()
      isTranslated = true
    }
    outdated.forEach(putBack)
  }

  /** Returns the element that contains the whole sentence. */
  function sentenceOf(node: Node) {
    const element = node instanceof Element ? node : (node.parentElement ?? parents.get(node))
    return element?.closest(`:not(${INLINE})`) ?? element ?? node
  }

  /** Puts back React's texts in the sentence of a node. */
  function putBack(node: Node) {
    const sentence = sentenceOf(node)
    if (changing.has(sentence)) return
    changedEarly.delete(sentence)
    for (const part of partsOf(sentence)) {
      const texts = originals.get(part)
      if (texts) (part as ChildNode).replaceWith(...texts)
    }
    if (!sentence.isConnected) return
    if (!changing.size) queueMicrotask(showCopies)
    changing.add(sentence)
  }

  function showCopies() {
    for (const text of [...changing].flatMap(partsOf)) {
      if (text.nodeType !== Node.TEXT_NODE) continue
      const copy = text.cloneNode()
      originals.set(copy, [text])
      parents.set(text, text.parentElement!)
      ;(text as Text).replaceWith(copy)
    }
    changing.clear()
  }

  function guardTexts() {
    guard('insertBefore', 'value')
    guard('appendChild', 'value')
    guard('removeChild', 'value')
    guard('nodeValue', 'set')
    guard('textContent', 'set')
  }

  /** Changes a method or property with which React writes to the page. */
  function guard(name: keyof Node, kind: 'value' | 'set') {
    const own = Object.getOwnPropertyDescriptor(Node.prototype, name)
    const write = own?.[kind] as (this: Node, ...given: unknown[]) => unknown
    Object.defineProperty(Node.prototype, name, {
      ...own,
      [kind](this: Node, ...given: unknown[]) {
        readChanges(observer.takeRecords())
        putBack(this)
        // React looks up an element's only text on the page, and so may have found its copy.
        return write.apply(originals.get(this)?.[0] ?? this, given)
      },
    })
  }

  observer.observe(document.body, { childList: true, characterData: true, subtree: true })
}

/** Returns the texts of a sentence, and what stands in their place. */
function partsOf(element: Node): Node[] {
  return Array.from(element.childNodes).flatMap((node) =>
    node instanceof Element && node.matches(INLINE) ? partsOf(node) : node,
  )
}
