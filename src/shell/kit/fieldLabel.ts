import { createContext } from 'react'

/** The id of the label text of the `Field` around a control: the control then needs no name of its own. */
export const FieldLabelId = createContext<string | undefined>(undefined)
