import { useEffect } from 'react'
import { ToastProvider } from '../shell/toast/ToastProvider.tsx'
import { useToast } from '../shell/toast/useToast.ts'

/**
 * Shows why the session has ended, and what became of the user's last changes. It brings its own toasts, because visitors'
 * pages have none.
 */
const SessionEndNotice = ({ text }: { text: string | null }) => (
  <ToastProvider>{text && <News text={text} />}</ToastProvider>
)

function News({ text }: { text: string }) {
  const toast = useToast()
  useEffect(() => void toast(text, 'info'), [text, toast])
  return null
}

export { SessionEndNotice as component }
