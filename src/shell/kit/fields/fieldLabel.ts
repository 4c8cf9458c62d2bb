import { createContext, use } from 'react'

/** The id of the label text of the `Field` around a control: the control then needs no name of its own. */
export const FieldLabelId = createContext<string | undefined>(undefined)

/** What stands beside the label: a hint, or what is wrong with the value. */
export const FieldNote = createContext<{ id: string; isError: boolean } | undefined>(undefined)

/** Ties a control to the `Field` around it. Every control of the kit spreads them over its own element. */
export function useFieldAttributes() {
  const note = use(FieldNote)
  return {
    // The label element around the control holds the note as well.
    'aria-labelledby': use(FieldLabelId),
    'aria-describedby': note?.id,
    'aria-invalid': note?.isError || undefined,
  }
}
