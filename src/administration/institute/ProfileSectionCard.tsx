import { Plus, Trash2 } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from '../../shell/kit/Button.tsx'
import { IconButton } from '../../shell/kit/IconButton.tsx'

interface ProfileSectionCardProps {
  id?: string
  title: string
  action?: ReactNode
  children: ReactNode
}

export function ProfileSectionCard({ id, title, action, children }: ProfileSectionCardProps) {
  return (
    <section id={id} aria-label={title} className="tv-profile-section">
      <div className="tv-profile-section__head">
        <h3 className="tv-profile-section__title">{title}</h3>
        {action}
      </div>
      <div className="tv-profile-section__body">{children}</div>
    </section>
  )
}

interface ItemButtonProps {
  onClick: () => void
  children: string
}

export function AddButton({ onClick, children }: ItemButtonProps) {
  return (
    <Button type="button" size="sm" variant="outline" onClick={onClick}>
      <Plus aria-hidden="true" /> {children}
    </Button>
  )
}

export function RemoveButton({ onClick, children }: ItemButtonProps) {
  return (
    <IconButton size="sm" label={children} onClick={onClick}>
      <Trash2 />
    </IconButton>
  )
}
