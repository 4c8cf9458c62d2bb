/** Use it as the `ref` of a form's first field, so that the user can type at once. */
export const takeFocus = (control: HTMLElement | null) => {
  if (!control) return
  // A dialog or menu that is not open yet focuses the element with `autofocus` when it opens.
  control.autofocus = true
  control.focus()
}

/** For a form that begins with a select: use it as the `ref` of the element around the select. */
export const takeSelectFocus = (area: HTMLElement | null) => takeFocus(area?.querySelector('button') ?? null)

/** For a form whose first field is seldom needed: use it as the `ref` of the element around the other fields. */
export const takeFieldFocus = (area: HTMLElement | null) => takeFocus(area?.querySelector('input') ?? null)
