import { createLink } from '@tanstack/react-router'
import type { ComponentProps } from 'react'
import { useApiAccess } from '../core/access/permissions.ts'
import { ButtonAnchor } from './kit/ButtonLink.tsx'
import { isLinkOpen } from './useOpenAppLink.ts'

// Links to another module. From one that is closed to the role, people would only be led back.

function useIsOpen(href = '') {
  // The rights may change while the page is open.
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
  /** Who can help where the page is closed. */
  otherwise?: string
}

function ButtonOfPage({ otherwise, ...props }: ButtonOfPageProps) {
  if (useIsOpen(props.href)) return <ButtonAnchor {...props} />
  return otherwise && <span className="tv-text-small tv-muted">{otherwise}</span>
}

/** A link inside a text, which stays where its page is closed. */
export const PageLink = createLink(TextLink)

/** A `ButtonLink` for those to whom its page is open. */
export const PageButtonLink = createLink(ButtonOfPage)
