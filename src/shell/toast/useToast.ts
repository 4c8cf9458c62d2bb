import { createContext, useContext } from 'react'
import type { ToastTone } from './tone.ts'

export type ShowToast = (message: string, tone?: ToastTone) => void

export const ToastContext = createContext<ShowToast>(() => {})

/** Tells the outcome of an action. Without a tone, the words of the message decide. */
export const useToast = () => useContext(ToastContext)
