/** As the `ref` of a form's first field: who opens the form can type at once. */
export const takeFocus = (control: HTMLElement | null) => {
  if (!control) return
  // For the dialog or menu around it, which is not open yet.
  control.autofocus = true
  control.focus()
}
