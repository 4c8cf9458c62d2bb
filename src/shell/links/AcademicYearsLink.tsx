import type { ComponentProps } from 'react'
import type { ButtonAnchor } from '../kit/ButtonLink.tsx'
import { PageButtonLink } from './PageLink.tsx'

/** Links to the academic years where one is missing. Users who can't open that page see who can set the year. */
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
