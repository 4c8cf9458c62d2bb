import { createContext, use } from 'react'

/** Id of the label text in the `Field` around a control, which gives the control its name. */
export const FieldLabelId = createContext<string | undefined>(undefined)

/** Id of the note beside the label, and whether the note is an error message or a hint. */
export const FieldNote = createContext<{ id: string; isError: boolean } | undefined>(undefined)

/**
 * Returns the attributes that connect a control to the `Field` around it. Text, number, date and select fields set them
 * on their own element.
 */
export function useFieldAttributes() {
  const note = use(FieldNote)
  return {
    // Names the control by the label's text alone, because the label element around it also contains the note.
    'aria-labelledby': use(FieldLabelId),
    'aria-describedby': note?.id,
    'aria-invalid': note?.isError || undefined,
  }
}
