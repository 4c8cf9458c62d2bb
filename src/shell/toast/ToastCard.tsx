import { Link, type LinkProps } from '@tanstack/react-router'
import { CircleAlert, CircleCheck, Info, X } from 'lucide-react'
import type { ToastTone } from './tone.ts'
import { useReadOnce } from './useReadOnce.ts'

/** A link to what the message is about. */
export type ToastLink = LinkProps & { label: string }

export interface Toast {
  id: number
  /** The user whose changes it is about. */
  userId: string | null
  message: string
  tone: ToastTone
  link?: ToastLink
}

const TOAST_VARIANTS = {
  success: { className: 'tv-toast tv-toast--success', Icon: CircleCheck },
  error: { className: 'tv-toast tv-toast--error', Icon: CircleAlert },
  info: { className: 'tv-toast tv-toast--info', Icon: Info },
}

export function ToastCard({ toast, onDismiss }: { toast: Toast; onDismiss: (id: number) => void }) {
  const { className, Icon } = TOAST_VARIANTS[toast.tone]
  const reading = useReadOnce(toast, toast.tone === 'error' ? 'alert' : 'status')
  return (
    <div {...reading} className={className}>
      <Icon className="tv-toast__icon" aria-hidden="true" />
      <p className="tv-toast__message">
        {toast.message}
        {toast.link && ' '}
        {toast.link && <MessageLink {...toast.link} onClick={() => onDismiss(toast.id)} />}
      </p>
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

const MessageLink = ({ label, onClick, ...link }: ToastLink & { onClick: () => void }) => (
  <Link {...link} className="tv-toast__link" onClick={onClick}>
    {label}
  </Link>
)
