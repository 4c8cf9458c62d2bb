/** Selects the text of a field that is being clicked or got the focus, so that typing replaces it. */
export function selectText(input: HTMLInputElement) {
  input.select()
  // Safari would place the caret when the mouse is released. Firefox selects only a part if the mouse moves meanwhile.
  const selectAgain = (event: MouseEvent) => {
    event.preventDefault()
    input.select()
  }
  input.addEventListener('mouseup', selectAgain, { once: true })
  // Once the user types, a click places the caret.
  input.addEventListener('keydown', () => input.removeEventListener('mouseup', selectAgain), { once: true })
}
