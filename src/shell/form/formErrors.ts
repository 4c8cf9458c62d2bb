import { isUnreadable } from '../kit/fields/useTypedText.ts'
import { focusFirst } from '../kit/panels/moveFocus.ts'

const formOf = (id: string) => document.getElementById(id) as HTMLFormElement | null

const unreadableIn = (id: string) => [...(formOf(id)?.elements ?? [])].filter(isUnreadable)

export const hasUnreadable = (id: string) => unreadableIn(id).length > 0

/**
 * Makes each input whose text is not a valid value show the problem in the `Field` around it. Returns whether there are
 * any.
 */
export function showUnreadable(id: string): boolean {
  const controls = unreadableIn(id)
  for (const control of controls) control.checkValidity()
  return controls.length > 0
}

/** Scrolls to the first field with an error and focuses it. Returns whether there is one. */
export function goToFirstError(id: string): boolean {
  const field = formOf(id)?.querySelector('.tv-field__error')?.closest<HTMLElement>('.tv-field')
  field?.scrollIntoView({ block: 'center' })
  focusFirst(field ?? null)
  return field !== undefined && field !== null
}
