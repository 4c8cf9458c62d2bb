import { createContext, useContext } from 'react'
import type { ToastLink } from './ToastCard.tsx'
import type { ToastTone } from './tone.ts'

/** Shows a message. Returns a function that removes the message early. */
export type ShowToast = (message: string, tone?: ToastTone, link?: ToastLink) => () => void

export const ToastContext = createContext<ShowToast>(() => () => {})

/**
 * Returns the function that shows the outcome of an action. Without a tone, the words of the message decide its look.
 */
export const useToast = () => useContext(ToastContext)
