/** As the `ref` of a form's first field: who opens the form can type at once. */
export const takeFocus = (control: HTMLElement | null) => {
  if (!control) return
  // For the dialog or menu around it, which is not open yet.
  control.autofocus = true
  control.focus()
}

/** For a form that begins with a select: as the `ref` of what stands around it. */
export const takeSelectFocus = (area: HTMLElement | null) => takeFocus(area?.querySelector('button') ?? null)

/** For a form whose first field is seldom what it was opened for: as the `ref` of what stands around the others. */
export const takeFieldFocus = (area: HTMLElement | null) => takeFocus(area?.querySelector('input') ?? null)
