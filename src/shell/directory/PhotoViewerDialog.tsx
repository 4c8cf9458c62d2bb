import { X } from 'lucide-react'
import { Dialog as Primitive } from 'radix-ui'
import type { SyntheticEvent } from 'react'
import { Dialog, DialogOverlay, DialogPortal, DialogTitle } from '../kit/Dialog.tsx'

export interface PhotoViewerDialogProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  src: string
  alt: string
  title: string
}

// The card that rendered the viewer would take its events for its own.
const keep = (event: SyntheticEvent) => event.stopPropagation()

export function PhotoViewerDialog({ open, onOpenChange, src, alt, title }: PhotoViewerDialogProps) {
  const caption = title.trim()
  return (
    <Dialog open={open} onOpenChange={onOpenChange}>
      <DialogPortal>
        <DialogOverlay className="tv-photo-viewer-overlay" onClick={keep} />
        <Primitive.Content
          aria-describedby={undefined}
          className="tv-photo-viewer"
          onKeyDown={keep}
          onClick={(event) => {
            keep(event)
            if (!(event.target instanceof HTMLImageElement)) onOpenChange(false)
          }}
        >
          <DialogTitle className="tv-visually-hidden">{caption || alt.trim() || 'Photo'}</DialogTitle>
          <Primitive.Close aria-label="Close photo" className="tv-photo-viewer__close">
            <X />
          </Primitive.Close>
          <img src={src} alt={alt} draggable={false} className="tv-photo-viewer__image" />
          {caption && (
            <p aria-hidden="true" className="tv-photo-viewer__caption">
              {caption}
            </p>
          )}
        </Primitive.Content>
      </DialogPortal>
    </Dialog>
  )
}
