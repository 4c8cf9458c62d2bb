import { createLink } from '@tanstack/react-router'
import type { ComponentProps } from 'react'
import { useApiAccess } from '../../core/access/permissions.ts'
import { ButtonAnchor } from '../kit/ButtonLink.tsx'
import { isLinkOpen } from './useOpenAppLink.ts'

// Links to another module. A page closed to the user's role gets no link, because it would only redirect the user back.

function useIsOpen(href = '') {
  // Re-renders when the user's rights change while the page is open.
  useApiAccess()
  return isLinkOpen(href)
}

function TextLink({ className = '', children, ...rest }: ComponentProps<'a'>) {
  if (!useIsOpen(rest.href)) return children
  return (
    <a {...rest} className={`tv-link ${className}`}>
      {children}
    </a>
  )
}

interface ButtonOfPageProps extends ComponentProps<typeof ButtonAnchor> {
  /** Shown in place of the button when its page is closed to the user: who can help. */
  otherwise?: string
}

function ButtonOfPage({ otherwise, ...props }: ButtonOfPageProps) {
  if (useIsOpen(props.href)) return <ButtonAnchor {...props} />
  return otherwise && <span className="tv-text-small tv-muted">{otherwise}</span>
}

/** A link inside a text. Only the text remains when its page is closed to the user. */
export const PageLink = createLink(TextLink)

/** A `ButtonLink` that is shown only when its page is open to the user. */
export const PageButtonLink = createLink(ButtonOfPage)
