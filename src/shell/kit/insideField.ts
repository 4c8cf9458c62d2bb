import { createContext } from 'react'

/** True for a control that a `Field` around it already names. */
export const InsideField = createContext(false)
