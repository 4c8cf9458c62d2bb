/** Selects the text of a field that is being clicked or got the focus, so that typing replaces it. */
export function selectText(input: HTMLInputElement) {
  input.select()
  // Safari would place the caret instead when the mouse is released.
  input.addEventListener('mouseup', (event) => event.preventDefault(), { once: true })
}
