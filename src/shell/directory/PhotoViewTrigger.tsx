import { type KeyboardEvent, type ReactNode, type SyntheticEvent, useState } from 'react'
import { PhotoViewerDialog } from './PhotoViewerDialog.tsx'

interface PhotoViewTriggerProps {
  /** Without a photo, only the children are shown. */
  src: string | null | undefined
  alt?: string
  /** Name of the person in the photo. */
  title?: string
  children: ReactNode
  className?: string
  /** Keeps the click from reaching the row or card around the photo. */
  stopPropagation?: boolean
  /** "span" for a photo inside a button, which may not contain a second button. */
  as?: 'button' | 'span'
}

const isPress = ({ key }: KeyboardEvent) => key === 'Enter' || key === ' '

/** Wraps a small photo. Clicking the photo opens it in full size. */
export function PhotoViewTrigger(props: PhotoViewTriggerProps) {
  const { src, alt = '', title = '', children, className = '', stopPropagation = true, as = 'button' } = props
  const [open, setOpen] = useState(false)
  if (!src?.trim()) return children

  const keep = (event: SyntheticEvent) => {
    if (stopPropagation) event.stopPropagation()
  }
  const show = (event: SyntheticEvent) => {
    keep(event)
    if (stopPropagation) event.preventDefault()
    setOpen(true)
  }
  const shared = {
    'aria-label': title.trim() ? `View photo of ${title.trim()}` : 'View photo',
    className: `tv-photo-trigger ${className}`,
    onClick: show,
  }

  return (
    <>
      {as === 'button' ? (
        <button type="button" {...shared} onKeyDown={(event) => isPress(event) && keep(event)}>
          {children}
        </button>
      ) : (
        <span role="button" tabIndex={0} {...shared} onKeyDown={(event) => isPress(event) && show(event)}>
          {children}
        </span>
      )}
      <PhotoViewerDialog open={open} onOpenChange={setOpen} src={src} alt={alt} title={title} />
    </>
  )
}
