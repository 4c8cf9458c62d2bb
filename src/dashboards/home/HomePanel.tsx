import { Link, type LinkProps } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import type { BadgeTone } from '../../shell/kit/Badge.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { SkeletonBlock } from '../../shell/kit/SkeletonBlock.tsx'

interface HomePanelProps {
  title: string
  /** Hidden when 0. */
  badge?: ReactNode
  badgeTone?: BadgeTone
  hint?: ReactNode
  /** Link to the page with all rows. */
  link?: LinkProps & { label: string }
  isLoading: boolean
  /** Error message, shown above any rows that did load. */
  failure?: ReactNode
  onRetry: () => void
  /** Message shown instead of the rows when there are none. */
  empty?: ReactNode
  children: ReactNode
}

/** Card with the first rows of another page, including its loading, error and empty states. */
export function HomePanel(props: HomePanelProps) {
  const { title, badge, badgeTone = 'info', hint, link, isLoading, failure, onRetry, empty, children } = props
  return (
    <Card className="tv-home-panel">
      <div className="tv-home-panel__head">
        <div className="tv-home-panel__text">
          <h2 className="tv-home-panel__title">{title}</h2>
          {Boolean(badge) && <Badge tone={badgeTone}>{badge}</Badge>}
          {hint && <p className="tv-home-panel__hint">{hint}</p>}
        </div>
        {link && <PanelLink {...link} />}
      </div>
      {failure && (
        <p role="alert" className="tv-home-failure">
          {failure}
          <Button type="button" size="sm" onClick={onRetry}>
            Try again
          </Button>
        </p>
      )}
      {isLoading ? <Placeholder /> : empty ? !failure && <p className="tv-home-panel__empty">{empty}</p> : children}
    </Card>
  )
}

const PanelLink = ({ label, ...link }: LinkProps & { label: string }) => (
  <Link {...link} className="tv-link tv-home-panel__link">
    {label}
  </Link>
)

const Placeholder = () => (
  <div role="status" aria-label="Loading" className="tv-home-panel__placeholder">
    <SkeletonBlock />
    <SkeletonBlock />
  </div>
)
