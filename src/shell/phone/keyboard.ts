/** A smaller loss of height comes from the browser's own toolbar. */
const KEYBOARD_PX = 80

/** Pixels of the window's lower end that the on-screen keyboard covers; 0 while it is closed. */
export function keyboardHeight() {
  const viewport = window.visualViewport
  const covered = viewport ? window.innerHeight - viewport.height - viewport.offsetTop : 0
  return covered > KEYBOARD_PX ? covered : 0
}

/** Some phones shrink the window for the keyboard. No phone held upright is otherwise this short. */
const SHRUNK_PX = 480

export const isKeyboardOpen = () =>
  keyboardHeight() > 0 ||
  (window.innerHeight < SHRUNK_PX &&
    matchMedia('(pointer: coarse)').matches &&
    isEditableTarget(document.activeElement))

const EDITABLE = 'input, textarea, select, option, [contenteditable="true"], [contenteditable=""]'

export function isEditableTarget(target: EventTarget | null): boolean {
  if (!(target instanceof Element)) return false
  return (target instanceof HTMLElement && target.isContentEditable) || target.closest(EDITABLE) !== null
}
