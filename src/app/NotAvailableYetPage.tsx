import { Link } from '@tanstack/react-router'
import { Hammer } from 'lucide-react'
import { pageLabelFor } from '../core/pageLabels.ts'
import { useShownPath } from '../shell/frame/routerState.ts'

function NotAvailableYetPage() {
  const path = useShownPath()
  return (
    <div className="tv-message-page">
      <Hammer aria-hidden className="tv-message-page__icon" />
      <h1 className="tv-message-page__title">{pageLabelFor(path)} is not available yet</h1>
      <p className="tv-message-page__detail">
        We are still building this page. Everything in the menu that opens works.
      </p>
      <Link to="/" className="tv-message-page__action tv-btn tv-btn--primary tv-btn--md">
        Back to Home
      </Link>
    </div>
  )
}

export { NotAvailableYetPage as component }
