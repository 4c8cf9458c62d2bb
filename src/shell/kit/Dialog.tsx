import { Dialog as Primitive } from 'radix-ui'
import type { ComponentProps } from 'react'

/*
 * Thin styles over the platform dialog, for full-screen viewers and sheets. Forms and questions use `Modal`,
 * which costs the first load nothing.
 */
export const Dialog = Primitive.Root
export const DialogPortal = Primitive.Portal

export function DialogOverlay({ className = '', ...rest }: ComponentProps<typeof Primitive.Overlay>) {
  return <Primitive.Overlay {...rest} className={`tv-dialog-overlay ${className}`} />
}

export function DialogTitle({ className = '', ...rest }: ComponentProps<typeof Primitive.Title>) {
  return <Primitive.Title {...rest} className={`tv-dialog-title ${className}`} />
}
