import { CircleAlert, CircleCheck, Info, X } from 'lucide-react'
import type { ToastTone } from './tone.ts'

export interface Toast {
  id: number
  message: string
  tone: ToastTone
}

const TOAST_VARIANTS = {
  success: { className: 'tv-toast tv-toast--success', Icon: CircleCheck },
  error: { className: 'tv-toast tv-toast--error', Icon: CircleAlert },
  info: { className: 'tv-toast tv-toast--info', Icon: Info },
}

export function ToastCard({ toast, onDismiss }: { toast: Toast; onDismiss: (id: number) => void }) {
  const { className, Icon } = TOAST_VARIANTS[toast.tone]
  return (
    <div className={className} role={toast.tone === 'error' ? 'alert' : 'status'}>
      <Icon className="tv-toast__icon" aria-hidden="true" />
      <p className="tv-toast__message">{toast.message}</p>
      <button
        type="button"
        className="tv-toast__dismiss"
        aria-label="Dismiss notification"
        onClick={() => onDismiss(toast.id)}
      >
        <X aria-hidden="true" />
      </button>
    </div>
  )
}
