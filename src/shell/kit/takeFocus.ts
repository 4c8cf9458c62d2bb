/** As the `ref` of a form's first field: who opens the form can type at once. */
export const takeFocus = (control: HTMLElement | null) => control?.focus()
