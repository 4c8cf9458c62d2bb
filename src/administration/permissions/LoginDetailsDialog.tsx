import { Copy } from 'lucide-react'
import { useState } from 'react'
import { visibleEmail } from '../../core/format/email.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { IconButton } from '../../shell/kit/IconButton.tsx'
import { Modal } from '../../shell/kit/panels/Modal.tsx'
import { useToast } from '../../shell/toast/useToast.ts'

/** Credentials of a new login. They exist only in memory while this dialog is open. */
export interface LoginCredentials {
  displayName: string
  email: string | null
  phone: string | null
  password: string
  pin: string
}

interface LoginDetailsDialogProps {
  credentials: LoginCredentials
  onClose: () => void
}

export function LoginDetailsDialog({ credentials, onClose }: LoginDetailsDialogProps) {
  const { displayName, email, phone, password, pin } = credentials
  const [isRevealed, setIsRevealed] = useState(false)
  const secret = (value: string) => (isRevealed ? value : '••••••••')
  return (
    <Modal
      open
      onClose={onClose}
      size="md"
      title="Login details (shown once)"
      subtitle="Copy these now. Password and PIN are not stored in plain text and cannot be shown again."
      footer={
        <>
          <Button type="button" onClick={() => setIsRevealed(!isRevealed)}>
            {isRevealed ? 'Hide secrets' : 'Show password & PIN'}
          </Button>
          <Button type="button" variant="primary" onClick={onClose}>
            Done
          </Button>
        </>
      }
    >
      <dl className="tv-login-details">
        <Detail label="Name" value={displayName} />
        <Detail label="Email" value={visibleEmail(email)} />
        <Detail label="Mobile" value={phone} />
        <Detail label="Password" value={password} shown={secret(password)} />
        <Detail label="PIN" value={pin} shown={secret(pin)} />
      </dl>
    </Modal>
  )
}

interface DetailProps {
  label: string
  value: string | null
  shown?: string
}

function Detail({ label, value, shown = value ?? '' }: DetailProps) {
  const toast = useToast()
  if (!value) return null

  async function copy(text: string) {
    try {
      await navigator.clipboard.writeText(text)
      toast(`${label} copied`, 'success')
    } catch {
      toast(`Unable to copy ${label.toLowerCase()}`, 'error')
    }
  }

  return (
    <div className="tv-login-details__line">
      <dt className="tv-muted tv-text-small">{label}</dt>
      <dd className="tv-mono tv-grow">{shown}</dd>
      <IconButton size="sm" label={`Copy ${label}`} onClick={() => void copy(value)}>
        <Copy />
      </IconButton>
    </div>
  )
}
