import { Link } from '@tanstack/react-router'

export function NotFoundPage() {
  return (
    <div className="tv-message-page">
      <h1 className="tv-message-page__code">404</h1>
      <p>This page doesn't exist in the Tavrin Admin system.</p>
      <Link to="/" className="tv-message-page__action tv-button tv-button--primary tv-button--lg">
        Back to Intelligence
      </Link>
    </div>
  )
}
