import { createContext, useContext } from 'react'
import type { ToastLink } from './ToastCard.tsx'
import type { ToastTone } from './tone.ts'

/** Returns a function that removes the message early. */
export type ShowToast = (message: string, tone?: ToastTone, link?: ToastLink) => () => void

export const ToastContext = createContext<ShowToast>(() => () => {})

/** Shows the outcome of an action. Without a tone, the words of the message decide. */
export const useToast = () => useContext(ToastContext)
