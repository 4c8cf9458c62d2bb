import type { ComponentProps } from 'react'
import type { ButtonAnchor } from './kit/ButtonLink.tsx'
import { PageButtonLink } from './PageLink.tsx'

/** Leads to the academic years while one is missing. Whom they are closed to hears who can set one. */
export function AcademicYearsLink(
  props: Pick<ComponentProps<typeof ButtonAnchor>, 'variant' | 'onClick' | 'children'>,
) {
  return (
    <PageButtonLink
      {...props}
      to="/academic-management"
      search={{ view: 'years' }}
      size="sm"
      otherwise="Your principal or administrator can set the academic year."
    />
  )
}
