import { ButtonLink } from '../shell/kit/ButtonLink.tsx'

function NotFoundPage() {
  return (
    <div className="tv-message-page">
      <h1 className="tv-message-page__code">404</h1>
      <p>This page doesn't exist in the Tavrin Admin system.</p>
      <ButtonLink to="/" variant="primary" size="lg" className="tv-message-page__action">
        Back to Intelligence
      </ButtonLink>
    </div>
  )
}

export { NotFoundPage as component }
