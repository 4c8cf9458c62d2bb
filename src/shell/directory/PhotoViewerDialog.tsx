import { X } from 'lucide-react'
import { ModalPanel } from '../kit/panels/ModalPanel.tsx'

interface PhotoViewerDialogProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  src: string
  alt: string
  title: string
}

export function PhotoViewerDialog({ open, onOpenChange, src, alt, title }: PhotoViewerDialogProps) {
  if (!open) return null
  const caption = title.trim()
  const close = () => onOpenChange(false)
  return (
    <ModalPanel aria-label={caption || alt.trim() || 'Photo'} className="tv-photo-viewer" onClose={close}>
      <button type="button" aria-label="Close photo" className="tv-photo-viewer__close" onClick={close}>
        <X aria-hidden="true" />
      </button>
      <img src={src} alt={alt} draggable={false} className="tv-photo-viewer__image" />
      {caption && (
        <p aria-hidden="true" className="tv-photo-viewer__caption">
          {caption}
        </p>
      )}
    </ModalPanel>
  )
}
