import { type ReactNode, useCallback, useState } from 'react'
import { type Toast, ToastCard } from './ToastCard.tsx'
import { classifyToastTone } from './tone.ts'
import { type ShowToast, ToastContext } from './useToast.ts'

let lastId = 0

export function ToastProvider({ children }: { children: ReactNode }) {
  const [toasts, setToasts] = useState<Toast[]>([])

  const dismiss = useCallback((id: number) => setToasts((shown) => shown.filter((toast) => toast.id !== id)), [])

  const show = useCallback<ShowToast>(
    (message, tone = classifyToastTone(message)) => {
      const id = ++lastId
      setToasts((shown) => [...shown, { id, message, tone }])
      setTimeout(() => dismiss(id), tone === 'error' ? 5200 : 3800)
    },
    [dismiss],
  )

  return (
    <ToastContext value={show}>
      {children}
      <div className="tv-toasts" aria-live="polite" aria-relevant="additions">
        {toasts.map((toast) => (
          <ToastCard key={toast.id} toast={toast} onDismiss={dismiss} />
        ))}
      </div>
    </ToastContext>
  )
}
